/*
 * Turns amounts into dollars with a table of rates held in memory. Initialize empties the table
 * and starts LoadRates, which hands the first successful answer to ParseRate. GetFrom only reads
 * the table, so it gives 0 until that answer has been parsed.
 */
#include "services/master/analytics/UsdCurrency.h"

#include <charconv>
#include <cmath>
#include <cstring>

#include "engine/platform/Web.h"
#include "services/common/EngineEvents.h"
#include "services/common/Network.h"

namespace Corvale::Master {

std::map<std::string, float>& UsdCurrency::UsdConversionRate() {
    static std::map<std::string, float> rates;
    return rates;
}

void UsdCurrency::Initialize() {
    UsdConversionRate().clear();
    RoutineRunner::Run(LoadRates());
}

Routine UsdCurrency::LoadRates() {
    const std::vector<std::string> mirrors = Assets::Settings<ServiceHosts>()->rateTables;
    // Asks the mirrors in order until one succeeds; after a round of failures it waits RETRY_TIME,
    // 30 seconds. With no mirrors the routine ends at once.
    while (!mirrors.empty()) {
        for (const std::string& mirror : mirrors) {
            WebRequest request;
            request.address = mirror + "/v1/currencies/usd.json";
            request.maxBytes = 256 << 10;
            const std::shared_ptr<WebCall> table = Web::Send(request);
            AWAIT(Until([&table] { return table->IsDone(); }));
            if (!table->Response().Succeeded()) continue;
            ParseRate(table->Response().body);
            co_return;
        }
        AWAIT(RealSeconds(RETRY_TIME));
    }
}

void UsdCurrency::ParseRate(const std::string& json) {
    for (const std::string& line : Split(json, '\n')) {
        std::string entry;
        for (const char letter : line) {
            // A hyphen after ":" or "e" is a minus sign; all others are ignored.
            const bool inValue = entry.find(':') != std::string::npos;
            // Keeping the minus lets -3 fail the check for positive numbers instead of passing as
            // 3, and keeps 1.5e-5 from becoming 1.5e5. inValue is tested first because back()
            // needs a non-empty entry.
            const bool sign = letter == '-' && inValue && strchr(":eE", entry.back());
            if (sign || !strchr(" \t\r\v\f{}\",-", letter)) entry += letter;
        }
        const std::vector<std::string> parts = Split(entry, ':');
        if (parts.size() != 2 || parts[1].empty()) continue;
        double perDollar = 0;
        const char* end = parts[1].data() + parts[1].size();
        const auto [rest, fault] = std::from_chars(parts[1].data(), end, perDollar);
        if (fault != std::errc() || rest != end || !std::isfinite(perDollar) || perDollar <= 0) continue;
        // The table gives units per dollar, so it is inverted: 0.92 is stored as about 1.087, and
        // 10 units then give 10.87 dollars.
        const float rate = float(1 / perDollar);
        if (std::isfinite(rate)) UsdConversionRate()[parts[0]] = rate;
    }
}

float UsdCurrency::GetFrom(float value, const std::string& isoCode) {
    std::string code = isoCode;
    for (char& letter : code) letter = letter >= 'A' && letter <= 'Z' ? char(letter + 32) : letter;
    const auto found = UsdConversionRate().find(code);
    return found == UsdConversionRate().end() ? 0 : found->second * value;
}

}  // namespace Corvale::Master
