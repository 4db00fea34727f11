#pragma once

#include "engine/platform/StoreService.h"
#include "services/master/ads/AdTypes.h"
#include "services/master/analytics/AnalyticsSettings.h"

namespace Corvale::Master {

/// One store purchase.
struct IapRevenueData {
    StoreKind ProductType = StoreKind::Consumable;
    std::string ProductID;
    float UsdPrice = 0;  // 0 while no rate is known
    Decimal LocalizedPrice;
    std::string CurrencyCode;
    int Quantity = 1;
    std::string Payload;  // of the receipt
    std::string Data;     // the signed purchase
    std::string Signature;
    std::string TransactionID;
};

/// An external analytics service. Each class decides what happens to calls before the service is ready.
class IAnalyticsProvider : public Object {
public:
    Event<> OnInitialized;
    bool IsInitialized() const { return isInitialized; }

    virtual void Initialize(const AnalyticsSettings& settings) = 0;
    virtual void SendEvent(const std::string& eventName) = 0;
    virtual void SendEvent(const std::string& eventName, const std::string& value) = 0;
    /// `values` is a map; its values may be maps again.
    virtual void SendEvent(const std::string& eventName, const Node& values) = 0;
    virtual void SendAdRevenue(const std::string& eventName, const AdRevenueData& revenueData) = 0;
    virtual void SendIapRevenue(const std::string& eventName, const IapRevenueData& iapRevenueData) = 0;
    virtual void OnApplicationFocus(bool /*focus*/) {}
    /// For payments outside of the store, which have no receipt.
    virtual void SendIapRevenueNonValidated(const std::string& eventName, const IapRevenueData& iapRevenueData) = 0;

protected:
    bool isInitialized = false;
};

}  // namespace Corvale::Master
