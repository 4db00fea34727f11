#pragma once
// The rules for adverts: whether one may be shown, which kind, what the caller is told, and how long the next one must
// wait. The functions have no state; everything is passed to them.

#include "services/common/Save.h"
#include "services/master/ads/AdsState.h"
#include "services/master/ads/IAdsProvider.h"

namespace Corvale::Master {

/// Callbacks get true when an advert was shown to its end or counts as shown, false when nothing was shown. They may be
/// empty.
struct AdsLogic {
    static constexpr const char* FIRST_OPEN = "FIRST_OPEN";
    static constexpr const char* AGE_RESTRICTION = "AGE_RESTRICTION";

    static AdsState InitializeState(const AdsSettings& settings, IAdsProvider& provider, ISave& save, float time,
                                    bool isInternetReachable);
    /// Loads the kinds of AutoLoad one after another. Settings, state and provider must outlive it.
    static void PreloadAds(const AdsSettings& settings, AdsState& state, IAdsProvider& provider);
    static bool IsAdReady(const AdsState& state, const AdsSettings& settings, const IAdsProvider& provider,
                          AdType adType);

    static void ShowInterstitial(const AdsSettings& settings, AdsState& state, IAdsProvider& provider,
                                 Callback<bool> callback, const std::string& placement);
    static void ShowInterstitialWithoutCooldown(const AdsSettings& settings, AdsState& state, IAdsProvider& provider,
                                                Callback<bool> callback, const std::string& placement);
    static void ShowRewarded(const AdsSettings& settings, AdsState& state, IAdsProvider& provider,
                             Callback<bool> callback, const std::string& placement);
    /// Shows an interstitial advert when no rewarded one is ready.
    static void ShowRewardedWithFallback(const AdsSettings& settings, AdsState& state, IAdsProvider& provider,
                                         Callback<bool> callback, const std::string& placement);
    static void ShowAppOpen(const AdsSettings& settings, AdsState& state, IAdsProvider& provider);
    static void ShowBanner(const AdsSettings& settings, AdsState& state, IAdsProvider& provider,
                           const std::string& placement);
    static void HideBanner(AdsState& state, IAdsProvider& provider);
    static bool IsBannerShown(const AdsState& state) { return state.ShowBanner; }

    static void OnPause(const AdsSettings& settings, AdsState& state, IAdsProvider& provider, bool pause, float time);
    static void OnUpdate(AdsState& state, IAdsProvider& provider, float time, bool internetReachable);
    static void OnAdCompleted(const AdsSettings& settings, AdsState& state, const IAdsProvider& provider,
                              AdType adType);

    static void AddNoAdsReasons(AdsState& state, int reasons, IAdsProvider& provider);
    static void RemoveNoAdsReasons(AdsState& state, int reasons, const AdsSettings& settings, IAdsProvider& provider);
    static bool HasNoAdsReasons(const AdsState& state, int reasons) { return (state.NoAdsReasons & reasons) != 0; }
    static bool HasAnyNoAdsReasons(const AdsState& state) { return state.NoAdsActive(); }

    static void SetAgeRestriction(IAdsProvider& provider, ISave& save, bool flag);
    static void SetSkipMode(AdsState& state, bool flag) { state.SkipModeActive = flag; }
    static void SetRewardsFallbackMode(AdsState& state, bool flag) { state.AllRewardsFallback = flag; }
    static void SkipNextAppOpen(AdsState& state) { state.SkipNextAppOpen = true; }

    static void UpdateCurrentInterCooldowns(AdsState& state, float firstInterFirstSession, float other);
    static void ResetInterstitialCooldown(AdsState& state) { state.LastInterstitialTime = state.Time; }
    static float GetInterstitialCooldownRemainder(const AdsState& state);

    static std::string VerifyPlacementNotEmpty(const std::string& placement, const AdsSettings& settings);
    static void Log(const AdsSettings& settings, const std::string& message);
};

}  // namespace Corvale::Master
