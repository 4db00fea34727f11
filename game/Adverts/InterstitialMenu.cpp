#include "game/Adverts/InterstitialMenu.h"

#include "game/Adverts/InterstitialAds.h"
#include "game/Views/UIManager.h"
#include "services/master/ads/Ads.h"
#include "services/master/analytics/Analytics.h"

REGISTER(InterstitialMenu, Menu)

using Corvale::Master::Ads;
using Corvale::Master::Analytics;
using Corvale::Master::AnalyticsProviderType;

void InterstitialMenu::Initialize() {
    rewardIcon = Part<Image>("rewardIcon");
    lblReward = Part<Label>("lblReward");
    OnClick("btnWatch", &InterstitialMenu::WatchAd);
    OnClick("Close", &InterstitialMenu::CloseIfOpen);
}

void InterstitialMenu::SetReward(const std::string& picture, int amount, Callback<> onWatched) {
    ClearOnAdWatched();
    onAdWatched.Add(std::move(onWatched));
    if (rewardIcon) rewardIcon->picture = picture;
    if (lblReward) lblReward->text = "+" + std::to_string(amount);
}

void InterstitialMenu::Open() {
    isAnnounced = InterstitialAds::Instance()->IsAnyCountdownActive();
    UIManager::Instance()->Show<InterstitialMenu>();
}

void InterstitialMenu::Show(Turn turn) {
    Menu::Show(turn);
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, analyticsEventName, analyticsEventValue);
    skip = true;
    skipTimer = 0;
}

void InterstitialMenu::OnFrame() {
    if (skipTimer <= 0) return;
    skipTimer -= Time::RealDelta();
    if (skipTimer <= 0) skip = false;
}

void InterstitialMenu::WatchAd() {
    if (skipTimer > 0) return;
    const bool isFirstTry = skip;
    if (isFirstTry) skipTimer = GUARD_SECONDS;
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "meta_activities", "inactivity_btn_success");
    const Callback<bool> answer(this, &InterstitialMenu::Answered);
    // The countdown has announced an advert that would come in any case, so this one needs no cooldown.
    isAnnounced ? Ads::ShowInterstitialWithoutCooldown(answer, placement) : Ads::ShowInterstitial(answer, placement);
    if (!isFirstTry) CloseIfOpen();
}

void InterstitialMenu::Answered(bool wasWatched) {
    if (wasWatched) onAdWatched();
    CloseIfOpen();
}

/// The advert may end after the player has closed this window. GoBack() would then close another one.
void InterstitialMenu::CloseIfOpen() {
    if (UIManager::Instance()->IsShowing<InterstitialMenu>()) GoBack();
}
