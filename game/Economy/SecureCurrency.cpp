#include "game/Economy/SecureCurrency.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/platform/Compression.h"

namespace Lumenfold::CurrencySystem {

void SecureCurrency::SetValue(float newValue) {
    value = std::isnan(newValue) ? 0 : std::clamp(newValue, 0.0f, std::numeric_limits<float>::max());
    OnCurrencyChanged(newValue);
}

std::string SecureCurrency::GenerateSecureString(float amount) { return Base64Encode(Deflate(Node(amount).ToText())); }

std::optional<float> SecureCurrency::GetValueFromSecureString(const std::string& text) {
    const std::optional<std::string> packed = Base64Decode(text);
    const std::optional<std::string> plain = packed ? Inflate(*packed, 256) : std::nullopt;
    // Older saves may hold a decimal comma; both are read.
    const double amount = plain ? ParseNumber(*plain, std::nan("")) : std::nan("");
    const bool canBe = amount >= 0 && amount <= std::numeric_limits<float>::max();
    return canBe ? std::optional(float(amount)) : std::nullopt;
}

std::string SecureCurrency::ToRecord() const {
    Node record = Node::Map();
    record.Set("securedValue", GenerateSecureString(value));
    record.Set("currencyType", int(currencyType));
    return record.ToText();
}

std::optional<float> SecureCurrency::ValueOfRecord(const std::string& record) {
    return GetValueFromSecureString(ParseJson(record)["securedValue"].AsString());
}

}  // namespace Lumenfold::CurrencySystem
