#pragma once
// Settings for adverts. All times are in seconds.

#include "services/master/ads/AdTypes.h"

namespace Corvale::Master {

/// The ids of an advert unit in each store. The "age restricted" ones are for children.
struct UnitId {
    std::string Android;
    std::string AndroidAgeRestricted;
    std::string Ios;
    std::string IosAgeRestricted;
    FIELDS(Android, AndroidAgeRestricted, Ios, IosAgeRestricted)
};

enum class BannerPosition {
    TopCenter,
    TopLeft,
    TopRight,
    Centered,
    CenterLeft,
    CenterRight,
    BottomLeft,
    BottomCenter,
    BottomRight
};
DESCRIBE_ENUM(BannerPosition, TopCenter, TopLeft, TopRight, Centered, CenterLeft, CenterRight, BottomLeft, BottomCenter,
              BottomRight)

struct AppLovinSettings {
    /// Loaded one after another when the service is ready. If one never loads, the rest is not loaded either.
    std::vector<AdType> AutoLoad = {AdType::Interstitial, AdType::Rewarded, AdType::AppOpen, AdType::Banner};
    std::string SdkKey;
    bool AddVersionToPlacement = true;
    Color BannerBackgroundColor{1, 1, 1, 0};
    bool DisableBannerAutoRefresh = false;
    bool AdaptiveBanner = false;
    int BannerWidth = 320;  // points
    Master::BannerPosition BannerPosition = BannerPosition::BottomCenter;
    UnitId InterstitialId;
    UnitId RewardedId;
    UnitId AppOpenId;
    UnitId BannerId;
    FIELDS(AutoLoad, SdkKey, AddVersionToPlacement, BannerBackgroundColor, DisableBannerAutoRefresh, AdaptiveBanner,
           BannerWidth, BannerPosition, InterstitialId, RewardedId, AppOpenId, BannerId)
};

struct AdsSettings {
    bool Log = false;
    int FirstInterFirstSessionCooldown = 90;  // before the first interstitial ever
    int InterCooldown = 60;                   // before every other one
    bool DropInterTimerAfterRewarded = true;  // a rewarded advert also delays the next interstitial, by this time:
    int InterCooldownAfterReward = 60;
    bool FakeAdIfNotInterstitial = true;  // when offline, an advert for our own games is shown instead
    std::string AdsDefaultPlacement = "placeholder";
    std::string BannerDefaultPlacement = "banner";
    bool AppOpenAdsActive = false;
    // The game must have been in the background for so long before an advert is shown on return.
    int AppOpenAdsCooldown = 180;
    std::string AppOpenPlacement = "appopen";
    bool ShowBannerOnStart = true;
    bool NeverSleep = false;
    int SleepTimeout = 300;  // without input, until the screen may dim
    int PingNetworkCooldown = 5;
    AppLovinSettings AppLovin;
    FIELDS(Log, FirstInterFirstSessionCooldown, InterCooldown, DropInterTimerAfterRewarded, InterCooldownAfterReward,
           FakeAdIfNotInterstitial, AdsDefaultPlacement, BannerDefaultPlacement, AppOpenAdsActive, AppOpenAdsCooldown,
           AppOpenPlacement, ShowBannerOnStart, NeverSleep, SleepTimeout, PingNetworkCooldown, AppLovin)
};

}  // namespace Corvale::Master
