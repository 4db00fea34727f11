#pragma once
// The kinds of adverts, and what one shown advert earned.

#include "engine/Prelude.h"

namespace Corvale::Master {

/// A kind of advert, or a mask of several.
enum class AdType { Interstitial = 2, Rewarded = 4, Banner = 8, AppOpen = 16 };
DESCRIBE_ENUM(AdType, Interstitial, Rewarded, Banner, AppOpen)

constexpr AdType operator|(AdType a, AdType b) { return AdType(int(a) | int(b)); }
constexpr AdType operator&(AdType a, AdType b) { return AdType(int(a) & int(b)); }
/// Whether the mask has the kind.
constexpr bool Includes(AdType mask, AdType kind) { return (int(mask) & int(kind)) == int(kind); }

struct AdTypes {
    static constexpr AdType All = AdType(2147483647);
    static constexpr AdType AllExcept(AdType types) { return AdType(int(All) & ~int(types)); }
};

/// One paid impression.
struct AdRevenueData {
    Decimal AdRevenue;
    std::string Currency;
    Master::AdType AdType{};
    std::string AdNetwork;
    std::string AdUnitId;
    std::string AdUnitName;
    std::string AdPlacementId;
    std::string Placement;
    std::string Precision;
    std::string RevenuePrecision;
    std::string NetworkName;
    std::string NetworkPlacement;
    std::string AdUnitIdentifier;
    std::string AdFormat;
    std::map<std::string, std::string> Payload;

    AdRevenueData() = default;
    /// A revenue that is not finite counts as 0.
    AdRevenueData(double revenue, std::string currency)
        : AdRevenue(Decimal::Of(GetFiniteDoubleOrDefault(revenue, 0))), Currency(std::move(currency)) {}

    static double GetFiniteDoubleOrDefault(double value, double fallback) {
        return std::isfinite(value) ? value : fallback;
    }
    std::string Text() const { return Format("{0} {1} revenue from {2}", AdRevenue.Text(), Currency, Placement); }
};

}  // namespace Corvale::Master
