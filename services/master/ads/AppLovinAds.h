#pragma once
// Adverts from an external service. There is one unit for each kind of advert, which loads an advert, shows it and
// loads the next one. What the service reports is queued and passed to the game in the next frame.

#include <deque>
#include <functional>
#include <map>
#include <memory>

#include "engine/platform/AdService.h"
#include "services/master/ads/IAdsProvider.h"

namespace Corvale::Master {

class AppLovinAds final : public IAdsProvider, public RoutineOwner {
public:
    class AdUnit;
    class Interstitial;
    class Rewarded;
    class Banner;
    class AppOpen;

    ~AppLovinAds() override;

    bool IsInitialized() const override { return isInitialized; }
    void Initialize(const AdsSettings& settings) override;
    void LoadAd(AdType type, Callback<> onComplete) override;
    bool IsAdReady(AdType type) const override;
    Vec4 GetBannerRect(float scaleFactor, float marginTop, float marginSides, float marginBottom) const override;
    void ShowBanner(const std::string& placement) override;
    void HideBanner() override;
    void ShowAppOpen(Callback<> callback, const std::string& placement) override;
    void ShowInterstitial(Callback<bool> callback, const std::string& placement) override;
    void ShowRewarded(Callback<bool> callback, const std::string& placement) override;
    void ShowLocalAd(Callback<bool> callback, const std::string& placement) override;
    void SetAgeRestriction(bool restricted) override;
    void SetConsent(bool isGiven) override;
    void PumpCallbacks() override;

    /// Adds the game's version to a placement, for the service ...
    std::string GetPlacementForAd(const std::string& placement) const;
    /// ... and removes it again for the game's callbacks.
    std::string GetPlacementForCallback(const std::string& placement) const;

private:
    const AppLovinSettings& Settings() const { return settings.AppLovin; }
    AdUnit* ReadyUnit(AdType type) const;
    void OnServiceInitialized();
    Routine GoOnWithoutService();
    Routine WaitUntilLoaded(AdType type, Callback<> onComplete);

    AdsSettings settings;
    std::vector<std::pair<AdType, std::unique_ptr<AdUnit>>> adUnits;
    bool isInitialized = false;
    bool serviceIsThere = false;
    bool hasConsent = true;
    std::vector<RoutineHandle> waits;
    std::vector<std::function<void()>> localAdRequests;
    Callback<> localAdHidden;
};

/// One advert place of the service.
class AppLovinAds::AdUnit : public Object {
public:
    AdUnit(AdType type, AdFormat format, const UnitId& ids) : type(type), format(format), ids(ids) {}

    const std::string& Id() const { return IsAgeRestriction ? ids.AndroidAgeRestricted : ids.Android; }
    bool IsIdValid() const { return !Id().empty(); }

    virtual void Load() { AdService::Load(format, Id()); }
    virtual bool IsReady() const { return AdService::IsReady(format, Id()); }
    virtual void Show(const std::string& placement) { AdService::Show(format, Id(), placement); }
    /// Starts to listen to the service.
    virtual void InitializeInternal();

    /// Calls exactly one of the two functions, in a later frame. Both may be empty.
    void Show(std::function<void()> shown, std::function<void()> failed, const std::string& placement);
    /// Runs all queued callbacks.
    void PumpCallbacks();

    bool IsAgeRestriction = false;
    bool loadWanted = false;  // a load was requested before the service was ready
    Event<const AdRevenueData&> OnRevenuePaid;
    Event<AdType, const std::string& /*placement*/, const std::string& /*message*/> OnError;
    std::deque<std::function<void()>> CallbacksQueue;

protected:
    virtual void OnLoadedEvent() { retryAttempt = 0; }
    virtual void OnLoadFailedEvent();
    /// Whether a display error is worth reporting.
    virtual bool ReportsErrors() const { return false; }
    void OnShown();

    const AdType type;
    const AdFormat format;

private:
    void OnDisplayFailed(const AdFault& fault, const AdImpression& advert);
    void OnRevenuePaidEvent(const AdImpression& advert);

    const UnitId ids;
    int retryAttempt = 0;  // failed loads since the last good one
    std::vector<std::function<void()>> onShownCallback, onFailedCallback;
};

}  // namespace Corvale::Master
