#include "game/Calendar/DailyReward.h"

#include "engine/platform/Translations.h"
#include "game/Deliveries/DeliveryManager.h"
#include "game/Economy/CurrencyManager.h"
#include "game/Economy/WalletsManager.h"
#include "game/Effects/FlyingCoins.h"
#include "game/Pets/PetsManager.h"
#include "game/Scenes/GameController.h"
#include "game/Wardrobe/WardrobeManager.h"

REGISTER(DailyRewards::TicketsReward)
REGISTER(DailyRewards::BadgesReward)
REGISTER(DailyRewards::HeartsReward)
REGISTER(DailyRewards::WardrobeItemReward)
REGISTER(DailyRewards::PetItemReward)

namespace DailyRewards {

/// Switched off until the flying icons have landed, so that the counters do not change before.
static void LetCountersFollow(CurrencyType type, bool on) {
    WalletsManager::Instance()->SetWalletsAutoupdateStatus(type, on);
}

void TicketsReward::ClaimReward() {
    LetCountersFollow(CurrencyType::Ticket, false);
    GameController::Instance()->AddTickets(countData->val, {.onFinish = {this, &TicketsReward::Landed}});
}
void TicketsReward::Landed() { LetCountersFollow(CurrencyType::Ticket, true); }

void BadgesReward::ClaimReward() {
    LetCountersFollow(CurrencyType::Badges, false);
    CurrencyManager::Instance()->AddCurrencyValue(CurrencyType::Badges, float(countData->val));
    FlyingCoinsManager::Instance()->FlyBadges({this, &BadgesReward::Landed});
}
void BadgesReward::Landed() { LetCountersFollow(CurrencyType::Badges, true); }

void HeartsReward::ClaimReward() { GameController::Instance()->AddScore(countData->val); }

void WardrobeItemReward::ClaimReward() {
    if (const WardrobeItem* thing = WardrobeManager::Instance()->TryGetWardrobeItem(item))
        GameController::Instance()->AddWardrobeItem(*thing);
}

std::string WardrobeItemReward::Title() const {
    const WardrobeItem* thing = WardrobeManager::Instance()->TryGetWardrobeItem(item);
    const std::string* term = thing ? itemLocKeys.Find(thing->Type) : nullptr;
    return term ? Translations::Get(*term) : "";
}

void PetItemReward::ClaimReward() { DeliveryManager::Instance()->Create(pet, 0, true, IsRewardPet); }

std::string PetItemReward::Title() const { return PetsManager::GetLocalization(pet->SkinId()); }

}  // namespace DailyRewards
