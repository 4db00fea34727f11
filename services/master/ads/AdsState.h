#pragma once

#include "engine/Prelude.h"

namespace Corvale::Master {

/// How things stand with adverts in this run.
struct AdsState {
    bool FirstInterFirstSession = false;  // the very first run, and no interstitial was finished yet
    bool SkipModeActive = false;          // every request succeeds at once, without an advert
    float LastInterstitialTime = 0;       // when the interstitial cooldown last began
    float LastPausedTime = 0;
    int NoAdsReasons = 0;  // bits
    bool InternetReachable = false;
    float Time = 0;                        // real seconds since the start, in the background too
    float InterstitialCooldown = 0;        // the one in force
    bool ShowBanner = false;               // wanted on screen
    bool AllRewardsFallback = false;       // interstitials stand in for rewarded adverts
    bool PausedByAppOpenOrReward = false;  // such an advert is on, or has not said that it was completed
    bool SkipNextAppOpen = false;

    bool NoAdsActive() const { return NoAdsReasons != 0; }
    std::string Text() const;
};

}  // namespace Corvale::Master
