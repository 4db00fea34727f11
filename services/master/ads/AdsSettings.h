#pragma once
// What designers tune about adverts. All times are seconds.

#include "services/master/ads/AdTypes.h"

namespace Corvale::Master {

/// The same advert unit under the ids of each store; the restricted ones are for children.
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
    /// Loaded one after another once the service is there; one that never loads holds back the rest.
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
    bool DropInterTimerAfterRewarded = true;  // a rewarded advert makes the next interstitial wait too:
    int InterCooldownAfterReward = 60;
    bool FakeAdIfNotInterstitial = true;  // offline, the house ad takes its place
    std::string AdsDefaultPlacement = "placeholder";
    std::string BannerDefaultPlacement = "banner";
    bool AppOpenAdsActive = false;
    int AppOpenAdsCooldown = 180;  // time in the background that earns one on return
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
