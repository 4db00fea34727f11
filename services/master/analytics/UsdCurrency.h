#pragma once
// What other currencies are worth in dollars.

#include <map>

#include "engine/Prelude.h"

namespace Corvale::Master {

struct UsdCurrency {
    /// Forgets all rates and downloads the table anew, again and again until a mirror answers.
    static void Initialize();
    /// 0 when no rate is known.
    static float GetFrom(float value, const std::string& isoCode);
    /// One currency a line: "eur": 0.92, the amount that is worth a dollar. Reads what makes sense of
    /// whatever a mirror sends.
    static void ParseRate(const std::string& json);

private:
    static constexpr float RETRY_TIME = 30;
    static Routine LoadRates();
    static std::map<std::string, float>& UsdConversionRate();  // dollars per unit, by lower-case code
};

}  // namespace Corvale::Master
