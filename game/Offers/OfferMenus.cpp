#include "game/Offers/OfferMenus.h"

#include "game/Adverts/InterstitialAds.h"
#include "game/Adverts/NoAdsReason.h"
#include "game/Common/StringConstants.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Saving/Saved.h"
#include "game/Shop/IAP.h"
#include "game/Sound/UniquePetsAudio.h"
#include "game/Views/UIManager.h"
#include "services/master/ads/Ads.h"
#include "services/master/analytics/Analytics.h"

using Corvale::Master::Ads;

REGISTER(OfferMenu, Menu)
REGISTER(InappOfferMenu, OfferMenu)
REGISTER(NoAdsMenu, OfferMenu)
REGISTER(NoAdsWithBonusMenu, NoAdsMenu)
REGISTER(PremiumOffer, OfferMenu)
REGISTER(NoAdsOfferButton)
REGISTER(UiGoBackOnTryBuy)
REGISTER(PlayMemeCatsVipSound)

void OfferMenu::Initialize() {
    OnClick("Close", &OfferMenu::ButtonClose);
    OnClick("buttonBuy", &OfferMenu::ButtonBuy);
}

void OfferMenu::Show(Turn turn) {
    SoundingMenu::Show(turn);
    if (hidesBanner) Ads::HideBanner();
    OnShow(placement);
}
void OfferMenu::Hide(Turn turn) {
    SoundingMenu::Hide(turn);
    UIManager::RefreshBanner();
}

void OfferMenu::ButtonClose() {
    GoBack();
    uiSoundWindowComponent.ButtonTapSoundPlay();
    OnClose();
    if (mustTriggerInterOnClose)
        Events<GameEvents>::Invoke(GameEvents::OnForceInterstitialTrigger, std::string("inter_trigger_cross_offer"));
}

/// Without a connection nothing can be bought, so these offers are skipped.
static bool IsShopOpen() { return Corvale::IAP::API::IsInitialized(); }

bool InappOfferMenu::CanShowAsOffer() const {
    const bool isMissing =
        FindFirst(products, [](const Ref<IAP>& product) { return product && !product->IsClaimed(); });
    return isMissing && IsShopOpen() &&
           (isWithNoAds ? !Ads::HasNoAdsReasons(NoAdsReason::Iap) : Ads::HasAnyNoAdsReason());
}
void InappOfferMenu::Check(ContentCheck& check) const {
    check.That(!products.empty(), "products is empty: the offer could never be shown");
}

bool NoAdsMenu::CanShowAsOffer() const { return IsShopOpen() && !Ads::HasNoAdsReasons(NoAdsReason::Iap); }

// ---- the membership that never ends ----

void PremiumOffer::Check(ContentCheck& check) const {
    check.Needs(valueTickets, "valueTickets");
    check.Needs(_subscribeSuccessMenu, "_subscribeSuccessMenu");
}

void PremiumOffer::Initialize() {
    OfferMenu::Initialize();
    _subscribeSuccessMenu->OnAccept.Add(this, &PremiumOffer::GoBack);
    _subscribeSuccessMenu->Initialize({{"tickets_2", std::to_string(valueTickets->val)}});
}

void PremiumOffer::Show(Turn turn) {
    _subscribeSuccessMenu->GetEntity().SetActive(false);
    OfferMenu::Show(turn);
    using namespace Corvale::Master;
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "meta_activities",
                         {{"subscribe", "subscribe_screen_open"}});
}

void PremiumOffer::Hide(Turn turn) {
    if (!Ads::Settings().AppOpenAdsActive) Ads::SetAppOpenEnabled(true);
    OfferMenu::Hide(turn);
    InterstitialAds::Instance()->ResetTimers();
}

void PremiumOffer::OnSubscribed(bool isSubscribed) {
    if (!isSubscribed || !GetEntity().Active()) return;
    Saved<int>(StringConstants::KEY_IAP_IS_BOUGHT).Set(1);
    _subscribeSuccessMenu->GetEntity().SetActive(true);
}

// ---- in other windows ----

void NoAdsOfferButton::OnCreated() {
    if (!button) button = GetInChildren<Button>(true);
    if (button) button->onClick.Add(this, &NoAdsOfferButton::TryButton);
}
void NoAdsOfferButton::OnEnabled() {
    if (Ads::HasAnyNoAdsReason() || !IsShopOpen()) Hide();
}
void NoAdsOfferButton::TryButton() {
    if (const Ref<NoAdsMenu> menu = UIManager::Instance()->GetView<NoAdsMenu>("NoAdsMenu")) menu->ButtonBuy();
}

void UiGoBackOnTryBuy::OnStart() { provider->OnTryBuy.Add(this, &UiGoBackOnTryBuy::Tried); }
void UiGoBackOnTryBuy::Tried() {
    if (const Ref<InappOfferMenu> offer = Get<InappOfferMenu>()) offer->GoBack();
}

void PlayMemeCatsVipSound::OnEnabled() { UniquePetsAudio::Instance()->PlayVipPopup(); }
