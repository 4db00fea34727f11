#pragma once
// The only interface for analytics: events of the game, shown adverts, revenue. Each call names the providers to which
// it is sent.

#include <functional>
#include <memory>

#include "services/master/analytics/IAnalyticsProvider.h"

namespace Corvale::Master {

struct Analytics {
    static constexpr const char* IAP_REVENUE_EVENT = "revenue";
    static constexpr const char* AD_REVENUE_EVENT = "ad_impression";
    static constexpr AdType TrackedAdTypes = AdType::Interstitial | AdType::Rewarded | AdType::AppOpen;

    /// To be called after `Ads::Initialize`, because it listens to the provider of adverts.
    static void Initialize(const AnalyticsSettings& settings);
    static const AnalyticsSettings& Settings();
    /// Null for an invalid type.
    static IAnalyticsProvider* Provider(AnalyticsProviderType type);

    static void SendEvent(AnalyticsProviderType providers, const std::string& eventName);
    static void SendEvent(AnalyticsProviderType providers, const std::string& eventName, const std::string& value);
    /// A map; its values may be maps again.
    static void SendEvent(AnalyticsProviderType providers, const std::string& eventName, const Node& values);
    /// Names must differ.
    static void SendEvent(AnalyticsProviderType providers, const std::string& eventName,
                          std::initializer_list<std::pair<std::string, Node>> values);
    static void SendEvent(AnalyticsProviderType providers, const std::string& eventName, const char* value) {
        SendEvent(providers, eventName, std::string(value));
    }

    static void SendAdRevenue(AnalyticsProviderType providers, const std::string& eventName,
                              const AdRevenueData& revenue);
    static void SendIapRevenue(AnalyticsProviderType providers, const std::string& eventName,
                               const IapRevenueData& data);
    /// Reads the data from the store's receipt. Reports nothing for play money and for receipts that cannot be read.
    static void SendIapRevenue(const StoreListing& product, const std::string& receipt);
    static void SendIapRevenue(AnalyticsProviderType providers, const StoreListing& product,
                               const std::string& receipt);
    /// For payments through another payment service, which the suffix names.
    static void SendIapRevenueNonValidated(const StoreListing* product, const std::string& paymentSuffix);
    /// Sent only to AppMetrica, no matter what the mask says.
    static void SendIapRevenueNonValidated(AnalyticsProviderType providers, const std::string& eventName,
                                           const IapRevenueData& data);

    /// Written only for providers that the settings log.
    static void Log(const std::string& message, AnalyticsProviderType providerType);
    static void LogError(const std::string& message, AnalyticsProviderType providerType);

private:
    static void Dispatch(AnalyticsProviderType providers, const std::function<void(IAnalyticsProvider&)>& send);
    static void ReportAdverts();
};

}  // namespace Corvale::Master
