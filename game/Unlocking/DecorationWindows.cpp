#include "game/Unlocking/DecorationWindows.h"

#include "engine/ui/TranslatedText.h"
#include "game/Adverts/TicketsManager.h"
#include "game/Rewards/RewardsManager.h"
#include "game/Scenes/GameController.h"
#include "game/Views/UIManager.h"
#include "game/Wardrobe/WardrobeManager.h"
#include "services/master/ads/Ads.h"

using Corvale::Master::Ads;
using Corvale::Master::AdType;
using Corvale::Master::Analytics;
using Corvale::Master::AnalyticsProviderType;

REGISTER(DecorationItemsMenu, RewardActivityMenu)
REGISTER(GetDecorationMenu, AdOrTicketMenu)
REGISTER(GetDecorationButton)

// ---- what is shown ----

void DecorationFace::FindParts(const Component& window) {
    const Entity& root = window.GetEntity();
    if (const Ref<Entity> icon = root.FindDeep("_itemIcon")) itemIcon = icon->Get<Image>();
    headerText = root.FindDeep("_headerText");
}

bool DecorationFace::Show(const WardrobeItem* item) {
    if (!item) {
        Log::Error(itemIcon.Get(), "WardrobeItem is null");
        return false;
    }
    itemId = item->Id;
    if (itemIcon) itemIcon->picture = item->ItemIcon();
    if (headerText) TranslatedText::Show(*headerText, "Wardrobe/" + EnumName(item->Type));
    return true;
}

const WardrobeItem* DecorationFace::Item() const {
    return itemId.empty() ? nullptr : WardrobeManager::Instance()->TryGetWardrobeItem(itemId);
}

void DecorationFace::Give() {
    if (const WardrobeItem* item = Item())
        GameController::Instance()->AddWardrobeItem(*item, itemIcon ? itemIcon->EntityRef() : nullptr);
}

// ---- what is chosen ----

const WardrobeItem* DecorationChoice::MissedOnTheRoad() {
    const Ref<WardrobeManager> wardrobe = WardrobeManager::Instance();
    const std::vector<Ref<Reward>>& rewards = RewardsManager::Instance()->AllItems();
    const Progression& progress = *GameController::Instance()->Progression();
    const std::vector<int>& marks = progress.Marks();
    for (size_t i = 0; i < std::min(rewards.size(), marks.size()) && marks[i] < progress.Score(); ++i) {
        const WardrobeReward* reward = dynamic_cast<WardrobeReward*>(rewards[i].Get());
        if (reward && wardrobe->GetWardrobeItemStatus(reward->Item) != WardrobeItemStatus::Opened)
            return wardrobe->TryGetWardrobeItem(reward->Item);
    }
    return nullptr;
}

const WardrobeItem* DecorationChoice::AnyLockedByAd() {
    const std::vector<const WardrobeItem*> locked =
        WardrobeManager::Instance()->GetItemsByStatus(WardrobeItemStatus::LockedByAd);
    return locked.empty() ? nullptr : locked[size_t(Random::Range(0, int(locked.size())))];
}

// ---- the window of the box ----

void DecorationItemsMenu::Initialize() {
    RewardActivityMenu::Initialize();
    face.FindParts(*this);
}

void DecorationItemsMenu::Show(Turn turn) {
    const WardrobeItem* item = face.Item();
    if (!item || WardrobeManager::Instance()->GetWardrobeItemStatus(item->Id) != WardrobeItemStatus::LockedByAd) {
        item = DecorationChoice::MissedOnTheRoad();
        if (!item) item = DecorationChoice::AnyLockedByAd();
    }
    RewardActivityMenu::Show(turn);
    if (!face.Show(item)) {  // closes the window, so that nobody watches an advert for nothing
        CallLaterReal(this, 0, Callback<>(this, &Menu::GoBack));
        return;
    }
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "meta_activities",
                         {{"rewarded_box_window_open", item->Id}});
}

void DecorationItemsMenu::Give() {
    // Before `face.Give`, because the box only opens while it still contains the thing.
    Guarded(this, "box", [this] { onWatched(true); });
    face.Give();
}

// ---- the window that others open ----

void GetDecorationMenu::Initialize() {
    AdOrTicketMenu::Initialize();
    face.FindParts(*this);
}

/// While the window closes, it must still show the thing that was just taken. So the next one is only remembered.
void GetDecorationMenu::SetInventoryItem(const WardrobeItem* item) {
    isTaken ? void(next = item) : void(face.Show(item));
}

void GetDecorationMenu::Show(Turn turn) {
    isTaken = false;
    if (next) face.Show(std::exchange(next, nullptr));
    AdOrTicketMenu::Show(turn);
}

bool GetDecorationMenu::CanPay() const {
    if (face.Item()) return true;
    Log::Error(this, "WardrobeItem is null");
    return false;
}
bool GetDecorationMenu::CanWatch() const { return CanPay() && Ads::IsAdReady(AdType::Rewarded); }

/// Overridden because this payment does not postpone the next advert, as others do.
void GetDecorationMenu::PayWithTickets() {
    if (!HasTickets()) return;
    CurrencyManager::Instance()->SubtractCurrencyValue(CurrencyType::Ticket, float(adTicketsPrice));
    GivePaid();
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "ticket_watch", placement);
}

void GetDecorationMenu::Give() {
    isTaken = true;
    face.Give();
    UIManager::Instance()->Hide<GetDecorationMenu>();
}
void GetDecorationMenu::ReportAdvert() {
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "reward_watch", "decorations_menu");
}

// ---- the button in other windows ----

void GetDecorationButton::Initialize() {
    adButton = AdButton::On(GetEntity(), placement);
    adButton->OnClick().RemoveAll(this, &GetDecorationButton::Claim);
    adButton->OnClick().Add(this, &GetDecorationButton::Claim);
}

void GetDecorationButton::SetWardrobeItem(const WardrobeItem* item) {
    itemId = item ? item->Id : "";
    if (item && currentDecorationIcon) currentDecorationIcon->picture = item->ItemIcon();
    GetEntity().SetActive(item);
}

void GetDecorationButton::Claim() {
    if (const WardrobeItem* item = WardrobeManager::Instance()->TryGetWardrobeItem(itemId))
        GameController::Instance()->AddWardrobeItem(*item, EntityRef());
    OnClaimed();
}
