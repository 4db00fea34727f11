#pragma once
// What is special about each kind of advert.

#include "services/master/ads/AppLovinAds.h"

namespace Corvale::Master {

class InterstitialUnit final : public AppLovinAds::AdUnit {
public:
    explicit InterstitialUnit(const UnitId& ids) : AdUnit(AdType::Interstitial, AdFormat::Interstitial, ids) {}

private:
    bool ReportsErrors() const override { return true; }
};

class AppOpenUnit final : public AppLovinAds::AdUnit {
public:
    explicit AppOpenUnit(const UnitId& ids) : AdUnit(AdType::AppOpen, AdFormat::AppOpen, ids) {}
};

class RewardedUnit final : public AppLovinAds::AdUnit {
public:
    explicit RewardedUnit(const UnitId& ids) : AdUnit(AdType::Rewarded, AdFormat::Rewarded, ids) {}
    void InitializeInternal() override;

    /// True once the reward was earned. An advert closed before that answers nothing.
    std::function<void(bool)> rewardReceivedCallback;

private:
    bool ReportsErrors() const override { return true; }
};

/// Ready from its first load on. It is not watched to an end, so it counts as shown at once.
class BannerUnit final : public AppLovinAds::AdUnit {
public:
    BannerUnit(const UnitId& ids, bool disableAutoRefresh)
        : AdUnit(AdType::Banner, AdFormat::Banner, ids), disableAutoRefresh(disableAutoRefresh) {}

    void InitializeInternal() override;
    void Load() override;
    bool IsReady() const override { return isLoaded; }
    void Show(const std::string& placement) override;
    void Hide();

private:
    void OnLoadedEvent() override;
    void OnLoadFailedEvent() override;

    const bool disableAutoRefresh;  // otherwise the service loads banners by itself
    bool isLoaded = false;
};

}  // namespace Corvale::Master
