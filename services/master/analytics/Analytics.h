#pragma once
// The one way in which anything is reported: events of the game, adverts shown, money earned. A call
// names the providers it is meant for.

#include <functional>
#include <memory>

#include "services/master/analytics/IAnalyticsProvider.h"

namespace Corvale::Master {

struct Analytics {
    static constexpr const char* IAP_REVENUE_EVENT = "revenue";
    static constexpr const char* AD_REVENUE_EVENT = "ad_impression";
    static constexpr AdType TrackedAdTypes = AdType::Interstitial | AdType::Rewarded | AdType::AppOpen;

    /// After the ads facade: it listens to its provider.
    static void Initialize(const AnalyticsSettings& settings);
    static const AnalyticsSettings& Settings();
    /// Always in the same order; null for a type that is none.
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
    /// From the store's receipt. Play money and unreadable receipts report nothing.
    static void SendIapRevenue(const StoreListing& product, const std::string& receipt);
    static void SendIapRevenue(AnalyticsProviderType providers, const StoreListing& product,
                               const std::string& receipt);
    /// Paid through another gateway, which the suffix names.
    static void SendIapRevenueNonValidated(const StoreListing* product, const std::string& paymentSuffix);
    /// Reaches AppMetrica alone, whatever the mask.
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
