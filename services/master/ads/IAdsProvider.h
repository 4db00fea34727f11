#pragma once

#include "services/master/ads/AdsSettings.h"

namespace Corvale::Master {

/// Loads and shows the adverts.
class IAdsProvider {
public:
    virtual ~IAdsProvider() = default;

    Event<> OnInitialized;
    Event<AdType, const AdRevenueData&> OnAdRevenue;
    Event<AdType, const std::string& /*placement*/> OnAdStarted;
    Event<AdType, const std::string& /*placement*/> OnAdCompleted;
    Event<AdType, const std::string& /*placement*/, const std::string& /*message*/> OnAdError;
    Event<AdType> OnAdLoaded;
    Event<const std::string& /*placement*/> OnLocalAdCompleted;
    Event<bool /*shown*/> OnBannerState;
    Event<AdType, const std::string& /*placement*/> OnAdRequestFailed;

    virtual bool IsInitialized() const = 0;
    virtual void Initialize(const AdsSettings& settings) = 0;
    /// Calls `onComplete` when the advert is loaded, however long that takes.
    virtual void LoadAd(AdType type, Callback<> onComplete) = 0;
    virtual bool IsAdReady(AdType type) const = 0;
    /// The area of the screen that the banner needs: x, y, width, height.
    virtual Vec4 GetBannerRect(float scaleFactor, float marginTop, float marginSides, float marginBottom) const = 0;
    virtual void ShowBanner(const std::string& placement = "") = 0;
    virtual void HideBanner() = 0;
    virtual void ShowAppOpen(Callback<> callback, const std::string& placement) = 0;
    virtual void ShowInterstitial(Callback<bool> callback, const std::string& placement) = 0;
    virtual void ShowRewarded(Callback<bool> callback, const std::string& placement) = 0;
    /// Shows an advert for our own games. The callback gets false when there is none.
    virtual void ShowLocalAd(Callback<bool> callback, const std::string& placement) = 0;
    virtual void SetAgeRestriction(bool restricted) = 0;
    /// Sets whether the player allows personalised adverts.
    virtual void SetConsent(bool /*isGiven*/) {}
    /// Passes on what the service has reported since the last frame.
    virtual void PumpCallbacks() = 0;
};

}  // namespace Corvale::Master
