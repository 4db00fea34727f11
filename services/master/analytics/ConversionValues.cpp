/*
 * Turns each payment into a running total, the total into a numbered step, and the step into a
 * report to the attribution service. Adverts, purchases and subscriptions have separate totals and
 * separate ranges of steps (1 to 50, 51 to 55, 56 to 63), but share one saved highest step. The
 * totals, the install time and that step are kept in Save, so they outlast the object and the
 * session.
 */
#include "services/master/analytics/ConversionValues.h"

#include <charconv>
#include <limits>

#include "engine/platform/AnalyticsService.h"
#include "services/common/Save.h"

namespace Corvale::Master {

namespace {

struct ConversionStep {
    int index;
    float usdRange;  // the highest total that still belongs to it
};
constexpr float NO_LIMIT = std::numeric_limits<float>::max();

// The list must not be empty and its limits must rise, because the first one that fits wins.
// Limits are inclusive: a purchase total of exactly 2 is step 51, and 2.01 is step 52. A total
// that fits no limit, such as NaN, gets the lowest step.
int StepFor(const std::vector<ConversionStep>& steps, float total) {
    for (const ConversionStep& step : steps)
        if (total <= step.usdRange) return step.index;
    return steps.front().index;
}

std::vector<ConversionStep> AdImpressionSteps() {
    std::vector<ConversionStep> steps;
    // Computed from whole cents, so that rounding errors do not put a total of exactly 0.21 into another step than 21.
    for (int i = 1; i <= 30; ++i) steps.push_back({i, float(i) / 100});
    // The steps widen from 1 to 2 and then 5 cents: 30 ends at 0.30, 40 at 0.50 and 47 at 0.85. A
    // total of 0.33 is step 32, and anything above 0.85 is step 50.
    for (int i = 31; i <= 40; ++i) steps.push_back({i, float(30 + 2 * (i - 30)) / 100});
    for (int i = 41; i <= 47; ++i) steps.push_back({i, float(50 + 5 * (i - 40)) / 100});
    steps.push_back({50, NO_LIMIT});
    return steps;
}

}  // namespace

int ConversionValues::GetAdImpressionByCurrencyValue(float total) {
    static const std::vector<ConversionStep> steps = AdImpressionSteps();
    return StepFor(steps, total);
}
int ConversionValues::GetIapRevenueByPrice(float total) {
    static const std::vector<ConversionStep> steps = {{51, 2}, {52, 3}, {53, 6}, {54, 15}, {55, NO_LIMIT}};
    return StepFor(steps, total);
}
int ConversionValues::GetSubscription(float total) {
    static const std::vector<ConversionStep> steps = {{56, 6},  {57, 12}, {58, 18}, {59, 24},
                                                      {60, 30}, {61, 36}, {62, 42}, {63, NO_LIMIT}};
    return StepFor(steps, total);
}
const char* ConversionValues::GetCoarseValue(float total) {
    // Both borders belong to the lower side: exactly 0.5 is "medium" and exactly 0.2 is "low".
    return total > 0.5f ? "high" : total <= 0.2f ? "low" : "medium";
}

float ConversionValues::GetAndSaveTotalRevenue(float revenue, const char* key) {
    const float total = Save::GetFloat(key, 0) + revenue;
    // Saved whether or not a step is reported afterwards, so revenue from the silent day still
    // counts towards later steps.
    Save::SetFloat(key, total);
    return total;
}

void ConversionValues::SendAdConversionValue(float revenue) {
    const float total = GetAndSaveTotalRevenue(revenue, TOTAL_ADS_REVENUE);
    TrySendConversionValue(GetAdImpressionByCurrencyValue(total), GetCoarseValue(total));
}
void ConversionValues::SendIapConversionValue(float revenue) {
    // Two purchases of 4.99 give step 53 for the total of 4.99 and then step 54 for 9.98.
    TrySendConversionValue(GetIapRevenueByPrice(GetAndSaveTotalRevenue(revenue, TOTAL_IAP_REVENUE)), std::nullopt);
}
void ConversionValues::SendSubscriptionConversionValue(float revenue) {
    TrySendConversionValue(GetSubscription(GetAndSaveTotalRevenue(revenue, TOTAL_SUB_REVENUE)), std::nullopt);
}

void ConversionValues::TrySendConversionValue(int value, const std::optional<std::string>& coarseValue) {
    const int64_t now = int64_t(Calendar::UtcNow().ToUnix());
    // The time of the first revenue stands in for the installation. It is kept as text and read
    // back as a 64-bit number.
    if (!Save::HasKey(INSTALL_TIME)) Save::SetString(INSTALL_TIME, std::to_string(now));
    const std::string saved = Save::GetString(INSTALL_TIME, "");
    int64_t install = 0;
    const auto [rest, fault] = std::from_chars(saved.data(), saved.data() + saved.size(), install);
    // The whole text must be a number that fits. Otherwise the time starts again from now and this
    // step is not sent.
    if (fault != std::errc() || rest != saved.data() + saved.size()) {
        Save::SetString(INSTALL_TIME, std::to_string(now));
        return;
    }
    const int64_t interval = SEND_INTERVAL_HOURS * 3600;
    // Silent from 24 to 48 hours after the saved time, both ends included: at 30 hours nothing is
    // sent, at 49 hours it is. A step held back here is not saved as sent, so the next revenue can
    // still report it.
    if (now < install + interval || now > install + 2 * interval) SendConversionValue(value, coarseValue);
}

void ConversionValues::SendConversionValue(int value, const std::optional<std::string>& coarseValue) {
    // The saved step covers the three kinds of revenue together. Once a purchase has reported 51,
    // advert steps up to 50 are dropped, as is a repeated 51. The default of -1 lets the first
    // step through.
    if (Save::GetInt(CONVERSATION_VALUE_SAVE_KEY, -1) >= value) return;
    tenjinInstance.Report("postback conversion value", std::to_string(value) + (coarseValue ? " " + *coarseValue : ""));
    Save::SetInt(CONVERSATION_VALUE_SAVE_KEY, value);
}

}  // namespace Corvale::Master
