#pragma once
// What is special about each kind of advert.

#include "services/master/ads/AppLovinAds.h"

namespace Corvale::Master {

class AppLovinAds::Interstitial final : public AppLovinAds::AdUnit {
public:
    explicit Interstitial(const UnitId& ids) : AdUnit(AdType::Interstitial, AdFormat::Interstitial, ids) {}

private:
    bool ReportsErrors() const override { return true; }
};

class AppLovinAds::AppOpen final : public AppLovinAds::AdUnit {
public:
    explicit AppOpen(const UnitId& ids) : AdUnit(AdType::AppOpen, AdFormat::AppOpen, ids) {}
};

class AppLovinAds::Rewarded final : public AppLovinAds::AdUnit {
public:
    explicit Rewarded(const UnitId& ids) : AdUnit(AdType::Rewarded, AdFormat::Rewarded, ids) {}
    void InitializeInternal() override;

    /// Called with true when the player has earned the reward. Not called when the advert is closed before that.
    std::function<void(bool)> rewardReceivedCallback;

private:
    bool ReportsErrors() const override { return true; }
};

/// A banner. It is ready after the first load. Since players do not watch it to an end, it counts as shown at once.
class AppLovinAds::Banner final : public AppLovinAds::AdUnit {
public:
    Banner(const UnitId& ids, const AppLovinSettings& settings)
        : AdUnit(AdType::Banner, AdFormat::Banner, ids),
          look(LookOf(settings)),
          disableAutoRefresh(settings.DisableBannerAutoRefresh) {}

    void InitializeInternal() override;
    void Load() override;
    bool IsReady() const override { return isLoaded; }
    void Show(const std::string& placement) override;
    void Hide();

private:
    void OnLoadedEvent() override;
    void OnLoadFailedEvent() override;

    static AdService::BannerLook LookOf(const AppLovinSettings& settings);

    const AdService::BannerLook look;
    const bool disableAutoRefresh;  // false: the service loads new banners by itself
    bool isLoaded = false;
};

}  // namespace Corvale::Master
