#include "game/Adverts/RewardAds.h"

#include "engine/platform/Web.h"
#include "game/Saving/SaveHolder.h"
#include "game/Views/UIManager.h"
#include "services/master/ads/Ads.h"

REGISTER(Game::Scripts::Menus::AdLoadingMenu, Menu)
REGISTER(Game::Scripts::Managers::RewardAds)

namespace Game::Scripts {

using Corvale::Master::Ads;
using Corvale::Master::AdType;

void Menus::AdLoadingMenu::Initialize() {
    loading = Part<Image>("loading");
    OnClick("Close", &AdLoadingMenu::Cancel);
}

void Menus::AdLoadingMenu::OnEnabled() {
    const auto turn = [circle = loading->EntityRef()](float share) {
        if (circle) circle->SetLocalRotation(FromAxis(FORWARD, -360 * share));
    };
    circleAnimation = Tween::Share(this, animationTime, turn).With(Ease::Linear).OnRealTime().Repeat(-1);
}

void Menus::AdLoadingMenu::Cancel() { RewardAds::Instance()->ForceCloseWindow(); }

Callback<bool> Managers::RewardAds::Kept(const Callback<bool>& callback) {
    const auto keep = [callback](bool isRewarded) {
        callback(isRewarded);
        if (isRewarded) SaveHolder::SaveService()->Save(true);
    };
    return {callback.Owner(), keep};
}

void Managers::RewardAds::ShowRewardedWithWindow(Callback<bool> callback, const std::string& placement,
                                                 bool showFakeAd) {
    callback = Kept(callback);
    if (Ads::IsAdReady(AdType::Rewarded)) return Ads::ShowRewarded(callback, placement);
    const Ref<RewardAds> self = Instance();
    self->waiting = self->StartRoutine(self->ShowWindowAndCheckAd(callback, placement, false, showFakeAd));
}

Routine Managers::RewardAds::ShowWindowAndCheckAd(Callback<bool> callback, std::string placement, bool showInterstitial,
                                                  bool showFakeAd) {
    UIManager::Instance()->ShowOverlay<Menus::AdLoadingMenu>();
    const double patienceEnds = Time::RealNow() + loadingTime;
    while (!Ads::IsAdReady(AdType::Rewarded) && Time::RealNow() < patienceEnds) AWAIT(NextFrame());

    if (Ads::IsAdReady(AdType::Rewarded))
        Ads::ShowRewarded(callback, placement);
    else if (showInterstitial && Ads::Provider().IsAdReady(AdType::Interstitial))
        Ads::ShowInterstitialWithoutCooldown(callback, placement);
    else if (showFakeAd && Web::IsReachable())
        Ads::Provider().ShowLocalAd(callback, placement);
    else
        callback(false);
    UIManager::Instance()->Hide<Menus::AdLoadingMenu>();
}

void Managers::RewardAds::Test() { waiting = StartRoutine(ShowWindowAndCheckAd({}, "", false, false)); }

void Managers::RewardAds::ForceCloseWindow() {
    UIManager::Instance()->Hide<Menus::AdLoadingMenu>();
    waiting.Stop();
}

}  // namespace Game::Scripts
