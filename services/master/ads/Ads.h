#pragma once
// The one way in which the game shows adverts. The rules are in AdsLogic, the adverts come from the
// provider; this connects them.

#include <map>
#include <memory>

#include "services/master/ads/AdsState.h"
#include "services/master/ads/IAdsProvider.h"

namespace Corvale::Master {

struct Ads {
    /// Called once, before the first scene.
    static void Initialize(const AdsSettings& settings);
    static AdsSettings& Settings();  // changes live until the game ends
    static AdsState& State();
    static IAdsProvider& Provider();
    /// Takes the place of the mediation provider (tests).
    static void SetProvider(std::unique_ptr<IAdsProvider> provider);

    // Callbacks per kind in the mask. Placement, and for errors a message.
    static void AddStartedCallback(AdType types, Callback<const std::string&> callback);
    static void RemoveStartedCallback(AdType types, Callback<const std::string&> callback);
    static void AddCompletedCallback(AdType types, Callback<const std::string&> callback);
    static void RemoveCompletedCallback(AdType types, Callback<const std::string&> callback);
    static void AddErrorCallback(AdType types, Callback<const std::string&, const std::string&> callback);
    static void RemoveErrorCallback(AdType types, Callback<const std::string&, const std::string&> callback);
    static void AddRevenueCallback(AdType types, Callback<const AdRevenueData&> callback);
    static void RemoveRevenueCallback(AdType types, Callback<const AdRevenueData&> callback);
    /// True when a banner was shown, false when it was hidden.
    static Event<bool>& OnBannerState();

    // The callbacks get true when an advert was shown to its end, or counts as shown.
    static bool IsAdReady(AdType type);
    /// Answers false while the cooldown runs.
    static void ShowInterstitial(Callback<bool> callback = {}, const std::string& placement = "");
    static void ShowInterstitialWithoutCooldown(Callback<bool> callback = {}, const std::string& placement = "");
    /// An advert closed early answers nothing at all.
    static void ShowRewarded(Callback<bool> callback = {}, const std::string& placement = "");
    static void ShowRewardedWithFallback(Callback<bool> callback = {}, const std::string& placement = "");
    static void ShowAppOpen();
    static void ShowBanner(const std::string& placement = "");
    static void HideBanner();
    static bool IsBannerShown();

    /// Whether adverts may follow what the player likes. Given until somebody says otherwise.
    static void SetConsent(bool isGiven) { Provider().SetConsent(isGiven); }

    static void ResetInterstitialCooldown();
    static float GetInterstitialCooldownRemainder();
    static void UpdateCurrentInterCooldowns(float firstInterFirstSession, float other);

    /// Any flags enumeration; while a bit is set, only rewarded adverts are shown.
    template <class Flags> static void AddNoAdsReasons(Flags reasons) { AddReasons(int(reasons)); }
    template <class Flags> static void RemoveNoAdsReasons(Flags reasons) { RemoveReasons(int(reasons)); }
    template <class Flags> static bool HasNoAdsReasons(Flags reasons) {
        return (State().NoAdsReasons & int(reasons)) != 0;
    }
    static bool HasAnyNoAdsReason() { return State().NoAdsActive(); }

    static void SetRewardsFallbackMode(bool on);
    static void SetSkipMode(bool on);
    static void SetAppOpenEnabled(bool on);
    static void SetFakeAdIfNotInterstitial(bool on);
    static void SetInterCooldownAfterReward(int seconds);
    /// Before a purchase: its dialog must not bring an advert when it closes.
    static void SkipNextAppOpen();
    static void SetAgeRestriction(bool on);

    static void Log(const std::string& message);

private:
    static void AddReasons(int reasons);
    static void RemoveReasons(int reasons);
};

}  // namespace Corvale::Master
