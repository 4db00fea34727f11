#pragma once

#include "engine/Prelude.h"

namespace Corvale::Master {

/// The present state of adverts.
struct AdsState {
    bool FirstInterFirstSession = false;  // true at the very first start, until the first interstitial was finished
    bool SkipModeActive = false;          // every request succeeds at once, without an advert
    float LastInterstitialTime = 0;       // when the interstitial cooldown last began
    float LastPausedTime = 0;
    int NoAdsReasons = 0;  // bits
    bool InternetReachable = false;
    float Time = 0;                        // real seconds since the start, in the background too
    float InterstitialCooldown = 0;        // the present pause between two interstitials
    bool ShowBanner = false;               // a banner should be on the screen
    bool AllRewardsFallback = false;       // interstitials are shown instead of rewarded adverts
    bool PausedByAppOpenOrReward = false;  // such an advert is on the screen, or has not reported its end
    bool SkipNextAppOpen = false;

    bool NoAdsActive() const { return NoAdsReasons != 0; }
    std::string Text() const;
};

}  // namespace Corvale::Master
