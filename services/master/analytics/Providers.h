#pragma once
// One class for each external service. It passes the calls of `Analytics` on to the service.

#include <deque>
#include <functional>
#include <optional>

#include "engine/platform/AnalyticsService.h"
#include "services/master/analytics/ConversionValues.h"
#include "services/master/analytics/IAnalyticsProvider.h"

namespace Corvale::Master {

/// Gets most events of the game. Calls before the service is ready are dropped, but it is ready at once.
class AppMetricaAnalytics final : public IAnalyticsProvider {
public:
    void Initialize(const AnalyticsSettings& settings) override;
    void SendEvent(const std::string& eventName) override;
    void SendEvent(const std::string& eventName, const std::string& value) override;
    void SendEvent(const std::string& eventName, const Node& values) override;
    void SendAdRevenue(const std::string& eventName, const AdRevenueData& revenueData) override;
    void SendIapRevenue(const std::string& eventName, const IapRevenueData& iapRevenueData) override;
    void SendIapRevenueNonValidated(const std::string& eventName, const IapRevenueData& iapRevenueData) override;

    /// True once per installation.
    bool IsFirstLaunch();
    void ReportExternalAttribution(const AnalyticsService::Attribution& attribution);

private:
    bool Enabled() const { return isAllowed && service.IsReady(); }
    AnalyticsService service{"AppMetrica"};
    bool isAllowed = false;
};

/// Reports only that the game was opened.
class FacebookAnalytics final : public IAnalyticsProvider {
public:
    void Initialize(const AnalyticsSettings& settings) override;
    void SendEvent(const std::string&) override { Refuse(); }
    void SendEvent(const std::string&, const std::string&) override { Refuse(); }
    void SendEvent(const std::string&, const Node&) override { Refuse(); }
    void SendAdRevenue(const std::string&, const AdRevenueData&) override { Refuse(); }
    void SendIapRevenue(const std::string&, const IapRevenueData&) override { Refuse(); }
    void SendIapRevenueNonValidated(const std::string&, const IapRevenueData&) override { Refuse(); }

private:
    void Refuse() const;
    AnalyticsService service{"Facebook"};
};

/// Keeps calls that come before the service is ready, and sends them later in the same order.
class FirebaseAnalytics final : public IAnalyticsProvider {
public:
    void Initialize(const AnalyticsSettings& settings) override;
    void SendEvent(const std::string& eventName) override;
    void SendEvent(const std::string& eventName, const std::string& value) override;
    void SendEvent(const std::string& eventName, const Node& values) override;
    void SendAdRevenue(const std::string& eventName, const AdRevenueData& revenueData) override;
    void SendIapRevenue(const std::string& eventName, const IapRevenueData& iapRevenueData) override;
    void SendIapRevenueNonValidated(const std::string& eventName, const IapRevenueData& iapRevenueData) override;

private:
    void NowOrLater(std::function<void()> action);
    AnalyticsService service{"Firebase"};
    std::deque<std::function<void()>> postponedActions;
};

/// Attribution: finds out which advert has brought this player. It connects when the service for adverts is ready.
/// Events wait for that, revenue is sent at once.
class TenjinAnalytics final : public IAnalyticsProvider {
public:
    void Initialize(const AnalyticsSettings& settings) override;
    void SendEvent(const std::string& eventName) override;
    void SendEvent(const std::string& eventName, const std::string& value) override;
    void SendEvent(const std::string& eventName, const Node& values) override;
    void SendAdRevenue(const std::string& eventName, const AdRevenueData& revenueData) override;
    void SendIapRevenue(const std::string& eventName, const IapRevenueData& iapRevenueData) override;
    void OnApplicationFocus(bool focus) override;
    void SendIapRevenueNonValidated(const std::string& eventName, const IapRevenueData& iapRevenueData) override;

    void Connect();

private:
    void OnConnected();
    void SubscribeImpressions();
    void ImportAttributionToAppMetrica();
    void ImportStep();
    void NowOrLater(std::function<void()> action);

    TenjinSettings settings;
    bool isAllowed = false;
    AnalyticsService service{"Tenjin"};
    std::optional<ConversionValues> conversionValues;
    std::deque<std::function<void()>> postponedActions;
};

/// Calls before its service is ready are dropped.
class ByteBrewAnalytics final : public IAnalyticsProvider {
public:
    void Initialize(const AnalyticsSettings& settings) override;
    void SendEvent(const std::string& eventName) override;
    void SendEvent(const std::string& eventName, const std::string& value) override;
    void SendEvent(const std::string& eventName, const Node& values) override;
    void SendAdRevenue(const std::string& eventName, const AdRevenueData& revenueData) override;
    void SendIapRevenue(const std::string& eventName, const IapRevenueData& iapRevenueData) override;
    void SendIapRevenueNonValidated(const std::string& eventName, const IapRevenueData& iapRevenueData) override;

private:
    bool Enabled() const { return isAllowed && service.IsReady(); }
    AnalyticsService service{"ByteBrew"};
    bool isAllowed = false;
};

}  // namespace Corvale::Master
