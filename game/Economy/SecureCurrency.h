#pragma once
// One balance, and the text it is saved as.

#include <optional>
#include <string>

#include "engine/Prelude.h"

namespace Lumenfold::CurrencySystem {

enum class CurrencyType { None = 0, Coin = 1, Crystal = 2, Ticket = 3, Likes = 4, Flags = 5, Badges = 6, Hearts = 7 };
DESCRIBE_ENUM(CurrencyType, None, Coin, Crystal, Ticket, Likes, Flags, Badges, Hearts)

class ICurrency {
public:
    virtual ~ICurrency() = default;
    virtual CurrencyType Type() const = 0;
    virtual float Value() const = 0;
};

class SecureCurrency final : public ICurrency {
public:
    SecureCurrency() = default;
    explicit SecureCurrency(CurrencyType type, float value = 0) : currencyType(type), value(value) {}

    CurrencyType Type() const override { return currencyType; }
    float Value() const override { return value; }
    /// Never below 0.
    void SetValue(float newValue);

    SecureCurrency& operator+=(const ICurrency& other) { return SetValue(value + other.Value()), *this; }
    SecureCurrency& operator-=(const ICurrency& other) { return SetValue(value - other.Value()), *this; }

    /// Raised after every assignment, with the value as it was passed, before it is limited.
    Event<float> OnCurrencyChanged;

    /// {"securedValue": "...", "currencyType": 3}
    std::string ToRecord() const;
    /// No value when the text or the amount in it cannot be read, or when the amount is impossible.
    static std::optional<float> ValueOfRecord(const std::string& record);

private:
    static std::string GenerateSecureString(float amount);
    static std::optional<float> GetValueFromSecureString(const std::string& text);

    CurrencyType currencyType = CurrencyType::None;
    float value = 0;
};

}  // namespace Lumenfold::CurrencySystem
