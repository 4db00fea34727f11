#include "game/Offers/OutfitOfferMenu.h"

#include "game/Adverts/InterstitialAds.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Scenes/GameController.h"
#include "game/Views/UIManager.h"
#include "game/Wardrobe/WardrobeManager.h"
#include "services/master/ads/Ads.h"
#include "services/master/analytics/Analytics.h"

using Corvale::Master::Analytics;
using Corvale::Master::AnalyticsProviderType;

REGISTER(OutfitOfferConfig)
REGISTER(OutfitOfferMenu, AdOrTicketMenu)

void OutfitOfferMenu::Check(ContentCheck& check) const {
    AdOrTicketMenu::Check(check);
    check.Needs(_config, "_config");
}

bool OutfitOfferMenu::IsItemAvailableForUnlock(const std::string& id) {
    return WardrobeManager::Instance()->GetWardrobeItemStatus(id) == WardrobeItemStatus::LockedByAd;
}
bool OutfitOfferMenu::CanShowAsOffer() const {
    return FindFirst(_config->Items, [](const Item& item) { return IsItemAvailableForUnlock(item.Id); });
}

void OutfitOfferMenu::Initialize() {
    AdOrTicketMenu::Initialize();
    Part<Button>("Close")->onClick.Clear();
    OnClick("Close", &OutfitOfferMenu::Close);
    _outfitIcon = Part<Image>("_outfitIcon");
    _itemIcon = Part<Image>("_itemIcon");
    using namespace Module::General;
    items = std::make_unique<SavableCircularCollection<Item>>(
        std::make_unique<CircularCollection<Item>>(_config->Items), _config->SaveKeyPrefix + "_items");
    items->Load();
}

/// Chooses the next outfit that the player does not have. There may be none left since the offer was scheduled, so it
/// goes round the list only once.
bool OutfitOfferMenu::ChooseNext() {
    itemId.clear();
    for (int tried = 0; tried < items->Count(); ++tried) {
        const Item& next = items->Next();
        const WardrobeItem* item = WardrobeManager::Instance()->TryGetWardrobeItem(next.Id);
        if (!item || !IsItemAvailableForUnlock(next.Id)) continue;
        itemId = next.Id;
        _itemIcon->picture = item->ItemIcon();
        _outfitIcon->picture = next.OutfitSprite;
        return true;
    }
    return false;
}

void OutfitOfferMenu::Show(Turn turn) {
    AdOrTicketMenu::Show(turn);
    // In the next frame, when the window has opened.
    if (!ChooseNext()) return CallLaterReal(this, 0, Callback<>(this, &Menu::GoBack)), void();
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "offer_show", {{"offer_reward_skin", itemId}});
}

bool OutfitOfferMenu::CanWatch() const {
    return CanPay() && Corvale::Master::Ads::IsAdReady(Corvale::Master::AdType::Rewarded);
}

void OutfitOfferMenu::PayWithTickets() {
    if (!HasTickets()) return;
    CurrencyManager::Instance()->SubtractCurrencyValue(CurrencyType::Ticket, float(adTicketsPrice));
    GivePaid();
    InterstitialAds::Instance()->ResetTimers();
}

void OutfitOfferMenu::Give() {
    if (const WardrobeItem* item = WardrobeManager::Instance()->TryGetWardrobeItem(itemId))
        GameController::Instance()->AddWardrobeItem(*item, _itemIcon->EntityRef());
    UIManager::Instance()->Hide<OutfitOfferMenu>();
}

void OutfitOfferMenu::ReportAdvert() {
    Node offer = Node::Map();
    offer.Set("reward_offer", _config->SaveKeyPrefix);
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "reward_watch", {{"decorations", offer}});
}

void OutfitOfferMenu::Close() {
    GoBack();
    Events<GameEvents>::Invoke(GameEvents::OnForceInterstitialTrigger, std::string("inter_trigger_cross_offer"));
}
