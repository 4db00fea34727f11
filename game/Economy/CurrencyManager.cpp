#include "game/Economy/CurrencyManager.h"

#include "game/Saving/SaveHolder.h"

namespace Lumenfold::CurrencySystem {

REGISTER(Lumenfold::CurrencySystem::CurrencyManager)

bool CurrencyManager::Settings::TryGetRate(CurrencyType from, CurrencyType to, float& rate) const {
    for (const ExchangeRate& row : ExchangeRates)
        if (row.from == from && row.to == to) {
            rate = row.rate;
            return true;
        }
    rate = 1;
    return false;
}

float CurrencyManager::StartAmountOf(CurrencyType type) const {
    for (const StartAmount& start : defaultAmount)
        if (start.type == type) return start.amount;
    return 0;
}

Routine CurrencyManager::InitializeAsync() {
    InitializeInstance();
    currencies.clear();
    lastTransaction.clear();
    for (const EnumEntry& entry : EnumEntries<CurrencyType>()) {
        const CurrencyType type = CurrencyType(entry.value);
        if (type == CurrencyType::None) continue;
        const std::string record = SaveHolder::SaveService()->GetString(KeyOf(type), "");
        std::optional<float> saved = SecureCurrency::ValueOfRecord(record);
        if (!record.empty() && !saved)  // the damaged text stays in the save until the first change
            Log::Error(this, "[Currency] the saved amount of " + EnumName(type) +
                                 " cannot be read; the starting amount is used");
        SecureCurrency& currency =
            currencies.emplace(type, SecureCurrency(type, saved.value_or(StartAmountOf(type)))).first->second;
        currency.OnCurrencyChanged.Add(Callback<float>(this, [this, type](float) {
            SaveHolder::SaveService()->SetString(KeyOf(type), currencies.at(type).ToRecord());
        }));
    }
    for (const auto& [type, currency] : currencies) OnCurrencyValueChange(type);
    isInitialized = true;
    co_return;
}

SecureCurrency* CurrencyManager::Find(CurrencyType type) const {
    const auto found = currencies.find(type);
    if (found != currencies.end()) return &found->second;
    Log::Error(this, "Attempt to get currency with type: <b>" + EnumName(type) + "</b>!");
    return nullptr;
}

void CurrencyManager::Change(std::initializer_list<Amount> values, float sign) {
    for (const auto& [type, amount] : values) {
        SecureCurrency* currency = Find(type);
        if (!currency) continue;
        currency->SetValue(currency->Value() + sign * amount);
        lastTransaction[type] = amount;
        OnCurrencyValueChange(type);
    }
}

void CurrencyManager::AddCurrencyValue(std::initializer_list<Amount> values) { Change(values, 1); }
void CurrencyManager::SubtractCurrencyValue(std::initializer_list<Amount> values) { Change(values, -1); }

float CurrencyManager::GetCurrencyValue(CurrencyType type) const {
    const SecureCurrency* currency = Find(type);
    return currency ? currency->Value() : 0;
}

bool CurrencyManager::IsCurrencyEnough(CurrencyType type, float value, float& difference) const {
    difference = value - GetCurrencyValue(type);
    return difference <= 0;
}

float CurrencyManager::GetLastTransaction(CurrencyType type) const {
    const auto found = lastTransaction.find(type);
    return found == lastTransaction.end() ? 0 : found->second;
}

}  // namespace Lumenfold::CurrencySystem
