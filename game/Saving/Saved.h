#pragma once
#include <type_traits>

#include "game/Saving/SaveHolder.h"

/// One value of the saved game, with its key and its default. A new value reaches the disk with the next save. Numbers,
/// texts and booleans are stored as they are, dates in a fixed format, enums by name, and everything else as a record
/// of its `FIELDS`:
///
///     Saved<int> HeartsWaiting() { return {"HeartsWaiting"}; }
///     HeartsWaiting().Set(HeartsWaiting().Get() + 1);
///
/// A value that cannot be read counts as not saved, and the log says so. Without a save service, as in a test scene,
/// `Get` returns the default and `Set` does nothing.
template <class T> class Saved {
public:
    Saved(std::string key, T defaultValue = {}) : key(std::move(key)), defaultValue(std::move(defaultValue)) {}

    T Get() const {
        const auto saves = SaveHolder::SaveService();
        if (!saves) return defaultValue;
        // clang-format off
        if constexpr (std::is_same_v<T, bool>) return saves->GetInt(key, defaultValue) != 0;
        else if constexpr (std::is_integral_v<T>) return saves->GetInt(key, defaultValue);
        else if constexpr (std::is_floating_point_v<T>) return saves->GetFloat(key, defaultValue);
        else if constexpr (std::is_same_v<T, std::string>) return saves->GetString(key, defaultValue);
        else return FromText(saves->GetString(key, ""));
        // clang-format on
    }

    void Set(const T& value) const {
        const auto saves = SaveHolder::SaveService();
        if (!saves) return;
        // clang-format off
        if constexpr (std::is_integral_v<T>) saves->SetInt(key, value);
        else if constexpr (std::is_floating_point_v<T>) saves->SetFloat(key, value);
        else if constexpr (std::is_same_v<T, std::string>) saves->SetString(key, value);
        else if constexpr (std::is_same_v<T, DateTime>) saves->SetString(key, value.Text());
        else if constexpr (DescribedEnum<T>) saves->SetString(key, std::string(EnumName(value)));
        else saves->SetString(key, ToJson(value));
        // clang-format on
    }

    bool Exists() const {
        const auto saves = SaveHolder::SaveService();
        return saves && saves->HasKey(key);
    }
    void Delete() const {
        if (const auto saves = SaveHolder::SaveService()) saves->DeleteKey(key);
    }
    const std::string& Key() const { return key; }

private:
    T FromText(const std::string& text) const {
        if (text.empty()) return defaultValue;
        if constexpr (std::is_same_v<T, DateTime>) {
            if (const std::optional<DateTime> date = DateTime::Parse(text)) return *date;
        } else if constexpr (DescribedEnum<T>) {
            if (const std::optional<T> named = EnumValue<T>(text)) return *named;
        } else {
            T record = defaultValue;
            std::vector<std::string> faults;
            const bool isRead = FromJson(text, record, &faults);
            for (const std::string& fault : faults) Log::Warning("[Saving] " + key + ": " + fault);
            if (isRead) return record;
        }
        Log::Warning("[Saving] " + key + ": '" + text + "' cannot be read, taken as not saved");
        return defaultValue;
    }

    std::string key;
    T defaultValue;
};
