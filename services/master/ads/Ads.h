#pragma once
// The only interface through which the game shows adverts. It connects the rules in `AdsLogic` with the provider of the
// adverts.

#include <map>
#include <memory>

#include "services/master/ads/AdsState.h"
#include "services/master/ads/IAdsProvider.h"

namespace Corvale::Master {

struct Ads {
    /// Called once, before the first scene.
    static void Initialize(const AdsSettings& settings);
    static AdsSettings& Settings();  // changes are valid until the game quits
    static AdsState& State();
    static IAdsProvider& Provider();
    /// Replaces the provider, for tests.
    static void SetProvider(std::unique_ptr<IAdsProvider> provider);

    // These add or remove a callback for each kind in the mask. It gets the placement, and for errors also a message.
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

    // The callbacks below get true when an advert was shown to its end, or counts as shown.
    static bool IsAdReady(AdType type);
    /// Shows nothing and calls back with false while the pause between two adverts has not ended.
    static void ShowInterstitial(Callback<bool> callback = {}, const std::string& placement = "");
    static void ShowInterstitialWithoutCooldown(Callback<bool> callback = {}, const std::string& placement = "");
    /// The callback is not called at all when the player closes the advert early.
    static void ShowRewarded(Callback<bool> callback = {}, const std::string& placement = "");
    static void ShowRewardedWithFallback(Callback<bool> callback = {}, const std::string& placement = "");
    static void ShowAppOpen();
    static void ShowBanner(const std::string& placement = "");
    static void HideBanner();
    static bool IsBannerShown();

    /// Sets whether the player allows personalised adverts. True until it is set.
    static void SetConsent(bool isGiven) { Provider().SetConsent(isGiven); }

    static void ResetInterstitialCooldown();
    static float GetInterstitialCooldownRemainder();
    static void UpdateCurrentInterCooldowns(float firstInterFirstSession, float other);

    /// `Flags` is any enumeration of bits. While a bit is set, only rewarded adverts are shown.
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
    /// To be called before a purchase. Otherwise the end of the store's dialog would count as opening the game and show
    /// an advert.
    static void SkipNextAppOpen();
    static void SetAgeRestriction(bool on);

    static void Log(const std::string& message);

private:
    static void AddReasons(int reasons);
    static void RemoveReasons(int reasons);
};

}  // namespace Corvale::Master
