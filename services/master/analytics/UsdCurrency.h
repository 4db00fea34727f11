#pragma once
// Converts other currencies to dollars.

#include <map>

#include "engine/Prelude.h"

namespace Corvale::Master {

struct UsdCurrency {
    /// Downloads the table of rates, and tries again until a server answers.
    static void Initialize();
    /// 0 when no rate is known.
    static float GetFrom(float value, const std::string& isoCode);
    /// Each line has a currency and the amount that is worth a dollar: "eur": 0.92. Lines that make no sense are
    /// skipped.
    static void ParseRate(const std::string& json);

private:
    static constexpr float RETRY_TIME = 30;
    static Routine LoadRates();
    static std::map<std::string, float>& UsdConversionRate();  // dollars per unit, by lower-case code
};

}  // namespace Corvale::Master
