#pragma once
// Converts the revenue from a player into the steps that attribution services expect.

#include <optional>
#include <string>

namespace engine {
class AnalyticsService;
}

namespace Corvale::Master {

/// Adds up all revenue, in dollars. Reports a step when it is higher than the last one, but not during the second day
/// after the installation.
class ConversionValues {
public:
    explicit ConversionValues(engine::AnalyticsService& tenjin) : tenjinInstance(tenjin) {}

    void SendAdConversionValue(float revenue);
    void SendIapConversionValue(float revenue);
    void SendSubscriptionConversionValue(float revenue);

    // The step for a total.
    static int GetAdImpressionByCurrencyValue(float total);
    static int GetIapRevenueByPrice(float total);
    static int GetSubscription(float total);
    static const char* GetCoarseValue(float total);

    static constexpr const char* TOTAL_ADS_REVENUE = "TJ_TotalAdsRevenue";
    static constexpr const char* TOTAL_IAP_REVENUE = "TJ_TotalIapRevenue";
    static constexpr const char* TOTAL_SUB_REVENUE = "TJ_TotalSubRevenue";
    static constexpr const char* INSTALL_TIME = "TJ_InstallTime";
    static constexpr const char* CONVERSATION_VALUE_SAVE_KEY = "Postback_Conversion_Value";
    static constexpr int SEND_INTERVAL_HOURS = 24;

private:
    static float GetAndSaveTotalRevenue(float revenue, const char* key);
    void TrySendConversionValue(int conversionValue, const std::optional<std::string>& coarseValue);
    void SendConversionValue(int conversionValue, const std::optional<std::string>& coarseValue);

    engine::AnalyticsService& tenjinInstance;
};

}  // namespace Corvale::Master
