#include "services/master/ads/AdUnits.h"

#include <utility>

#include "services/master/ads/Ads.h"

namespace Corvale::Master {

void AppLovinAds::AdUnit::InitializeInternal() {
    AdService::Notices& service = AdService::On(format);
    const auto mine = [this](const std::string& unitId) { return unitId == Id(); };
    service.onLoaded.Add(Callback<const std::string&>(this, [this, mine](const std::string& id) {
        if (mine(id)) OnLoadedEvent();
    }));
    service.onLoadFailed.Add(
        Callback<const std::string&, const AdFault&>(this, [this, mine](const std::string& id, const AdFault&) {
            if (mine(id)) OnLoadFailedEvent();
        }));
    service.onHidden.Add(Callback<const std::string&>(this, [this, mine](const std::string& id) {
        if (!mine(id)) return;
        Load();
        OnShown();
    }));
    service.onDisplayFailed.Add(Callback<const std::string&, const AdFault&, const AdImpression&>(
        this, [this, mine](const std::string& id, const AdFault& fault, const AdImpression& advert) {
            if (mine(id)) OnDisplayFailed(fault, advert);
        }));
    service.onRevenuePaid.Add(Callback<const std::string&, const AdImpression&>(
        this, [this, mine](const std::string& id, const AdImpression& advert) {
            if (mine(id)) OnRevenuePaidEvent(advert);
        }));
}

void AppLovinAds::AdUnit::OnLoadFailedEvent() {
    Ads::Log(Format("{0} ad load failed with id {1}", EnumName(type), Id()));
    ++retryAttempt;
    CallLaterReal(this, 5, Callback<>(this, [this] { Load(); }));
}

void AppLovinAds::AdUnit::Show(std::function<void()> shown, std::function<void()> failed,
                               const std::string& placement) {
    if (shown) onShownCallback.push_back(std::move(shown));
    if (failed) onFailedCallback.push_back(std::move(failed));
    Show(placement);
}

void AppLovinAds::AdUnit::OnShown() {
    for (auto& callback : std::exchange(onShownCallback, {})) CallbacksQueue.push_back(std::move(callback));
    onFailedCallback.clear();
}

void AppLovinAds::AdUnit::OnDisplayFailed(const AdFault& fault, const AdImpression& advert) {
    Load();
    for (auto& callback : std::exchange(onFailedCallback, {})) CallbacksQueue.push_back(std::move(callback));
    onShownCallback.clear();
    if (!ReportsErrors()) return;
    const std::string message = Format("{0}     {1}    {2}", fault.message, fault.networkMessage, fault.code);
    CallbacksQueue.push_back(
        [this, placement = advert.placement, message] { OnError.Raise(type, placement, message); });
}

void AppLovinAds::AdUnit::OnRevenuePaidEvent(const AdImpression& advert) {
    AdRevenueData record(advert.revenue, "USD");
    record.AdType = type;
    record.AdNetwork = record.NetworkName = advert.networkName;
    record.AdUnitId = record.AdUnitIdentifier = advert.unitId;
    record.Placement = advert.placement;
    record.RevenuePrecision = advert.revenuePrecision;
    record.NetworkPlacement = advert.networkPlacement;
    record.AdFormat = advert.format;
    Ads::Log(Format("Enqueue {0}", record.Text()));
    CallbacksQueue.push_back([this, record] { OnRevenuePaid.Raise(record); });
}

void AppLovinAds::AdUnit::PumpCallbacks() {
    while (!CallbacksQueue.empty()) {
        const std::function<void()> callback = std::move(CallbacksQueue.front());
        CallbacksQueue.pop_front();
        callback();
    }
}

void AppLovinAds::Rewarded::InitializeInternal() {
    AdUnit::InitializeInternal();
    AdService::On(format).onRewarded.Add(Callback<const std::string&>(this, [this](const std::string& unitId) {
        if (unitId != Id() || !rewardReceivedCallback) return;
        CallbacksQueue.push_back([reward = std::exchange(rewardReceivedCallback, nullptr)] { reward(true); });
    }));
}

AdService::BannerLook AppLovinAds::Banner::LookOf(const AppLovinSettings& settings) {
    static constexpr float left = 0, middle = 0.5f, right = 1, bottom = 0, top = 1;
    const auto place = [&]() -> Vec2 {
        switch (settings.BannerPosition) {
            case BannerPosition::TopCenter: return {middle, top};
            case BannerPosition::TopLeft: return {left, top};
            case BannerPosition::TopRight: return {right, top};
            case BannerPosition::Centered: return {middle, middle};
            case BannerPosition::CenterLeft: return {left, middle};
            case BannerPosition::CenterRight: return {right, middle};
            case BannerPosition::BottomLeft: return {left, bottom};
            case BannerPosition::BottomCenter: return {middle, bottom};
            case BannerPosition::BottomRight: return {right, bottom};
        }
        return {middle, bottom};
    };
    return {place(), settings.AdaptiveBanner ? 0 : float(settings.BannerWidth), settings.BannerBackgroundColor};
}

void AppLovinAds::Banner::InitializeInternal() {
    AdUnit::InitializeInternal();
    AdService::SetBannerLook(look);
    if (!disableAutoRefresh) AdUnit::Load();  // creating a banner also loads it
}

void AppLovinAds::Banner::Load() {
    if (disableAutoRefresh) AdUnit::Load();
}

void AppLovinAds::Banner::OnLoadedEvent() {
    AdUnit::OnLoadedEvent();
    isLoaded = true;
}

void AppLovinAds::Banner::OnLoadFailedEvent() {
    AdUnit::OnLoadFailedEvent();
    if (!disableAutoRefresh) CallLaterReal(this, 5, Callback<>(this, [this] { AdUnit::Load(); }));
}

void AppLovinAds::Banner::Show(const std::string& placement) {
    AdUnit::Show(placement);
    OnShown();
}

void AppLovinAds::Banner::Hide() { AdService::HideBanner(Id()); }

}  // namespace Corvale::Master
