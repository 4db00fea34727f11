#include "game/Subscription/SubscribeDailyBonusMenu.h"

#include "game/Actions/GameActionsManager.h"
#include "game/Economy/WalletsManager.h"
#include "game/Effects/FlyingCoins.h"
#include "game/Scenes/WindowQueue.h"
#include "game/Sound/SoundManager.h"
#include "game/Views/UIManager.h"
#include "services/master/analytics/Analytics.h"

using namespace Corvale::Master;

REGISTER(SubscribeDailyBonusMenu, Menu)

void SubscribeDailyBonusMenu::Initialize() {
    OnClick("Close", &SubscribeDailyBonusMenu::Leave);
    OnClick("_getBonusButton", &SubscribeDailyBonusMenu::GetBonus);
    lblTickets = Part<Label>("lblTickets");
}

void SubscribeDailyBonusMenu::Offer(int days, Callback<int> onClaimed) {
    const Ref<SubscribeDailyBonusMenu> menu = UIManager::Instance()->GetView<SubscribeDailyBonusMenu>();
    const auto isSame = [&](const Bonus& bonus) { return bonus.days == days && bonus.onClaimed == onClaimed; };
    if (!menu || days < 1 || FindFirst(menu->declined, isSame)) return;
    if (Bonus* known = FindFirst(menu->waiting, [&](const Bonus& bonus) { return bonus.onClaimed == onClaimed; })) {
        known->days = days;  // the same membership has counted its days again
        return;
    }
    menu->waiting.push_back({days, std::move(onClaimed)});
    if (!menu->isAsking) StartTask(menu.Get(), menu->ShowWhenPossible());
}

Routine SubscribeDailyBonusMenu::ShowWhenPossible() {
    isAsking = true;
    AWAIT(QueueUp(SelfOpening::ClubTickets,
                  [] { return GameActionsManager::Allowed(&GameActionsManager::showDeilyRewards); }));
    isAsking = false;
    if (!waiting.empty()) UIManager::Instance()->Show<SubscribeDailyBonusMenu>();
}

void SubscribeDailyBonusMenu::Show(Turn turn) {
    isReceived = false;
    lblTickets->text = "+" + std::to_string(Tickets());
    SoundingMenu::Show(turn);
}

/// If another window has closed this one before the player took the tickets, it opens again.
void SubscribeDailyBonusMenu::Hide(Turn turn) {
    SoundingMenu::Hide(turn);
    if (!waiting.empty() && !isAsking) StartTask(this, ShowWhenPossible());
}

/// The player has closed the window without taking the tickets. It opens again only after the next start.
void SubscribeDailyBonusMenu::Leave() {
    if (!isReceived && !waiting.empty()) {
        // Remembered, because the store reports the membership again with each connection.
        declined.push_back(waiting.front());
        waiting.pop_front();
    }
    GoBack();
}

void SubscribeDailyBonusMenu::GetBonus() {
    if (std::exchange(isReceived, true) || waiting.empty()) return;
    const Bonus bonus = waiting.front();
    const int tickets = Tickets();
    waiting.pop_front();
    WalletsManager::Instance()->SetWalletsAutoupdateStatus(CurrencyType::Ticket, false);
    CurrencyManager::Instance()->AddCurrencyValue(CurrencyType::Ticket, float(tickets));
    bonus.onClaimed(bonus.days);
    FlyingCoinsManager::Instance()->FlyTickets({this, &SubscribeDailyBonusMenu::Landed});
    SoundManager::Instance()->PlayUiSound(AudioClipID::points_collect);
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "meta_activities", "subscribe_gift_received");
    Leave();
}

void SubscribeDailyBonusMenu::Landed() {
    WalletsManager::Instance()->SetWalletsAutoupdateStatus(CurrencyType::Ticket, true);
}
