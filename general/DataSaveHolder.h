#pragma once
// A whole record under one key of the preferences store.
//
//   struct Data { static constexpr const char* TYPE = "Widget+Data, Panel"; Vec2 position{0}; FIELDS(position) };
//   class Widget : public DataSaveHolder<Data> { public: Widget() : DataSaveHolder("WidgetKey") {} ... };
//
// The stored text names the type of the record, and of every record in it that has a TYPE.

#include <optional>
#include <stdexcept>
#include <string>

#include "engine/core/Reflect.h"
#include "engine/platform/Preferences.h"

namespace Module::General {

struct CustomPrefs {
    /// Nothing when the key is absent. Throws when the stored text is damaged or of another type than T. The text is
    /// then left unchanged.
    template <class T> static std::optional<T> GetObjectValue(const std::string& key) {
        if (!engine::Preferences::Has(key)) return std::nullopt;
        T record;
        engine::RecordReading reading;
        engine::TypeOfField<T>()->read(engine::ParseJson(engine::Preferences::GetString(key)), &record, reading);
        if (!reading.faults.empty()) throw std::runtime_error(reading.faults.front());
        return record;
    }
    /// On disk with the store's next commit.
    template <class T> static void SetObjectValue(const T& record, const std::string& key) {
        static_assert(engine::detail::SaysItsType<T>, "a stored record names its type");
        engine::Preferences::SetString(key, engine::ToJson(record));
    }
};

/// Keeps one record in memory, and in the store whenever it changed.
template <class T> class DataSaveHolder {
public:
    void SaveData() const { CustomPrefs::SetObjectValue(data, prefsKey); }

protected:
    explicit DataSaveHolder(std::string prefsKey) : prefsKey(std::move(prefsKey)) {
        if (std::optional<T> saved = CustomPrefs::GetObjectValue<T>(this->prefsKey)) data = std::move(*saved);
        SaveData();
    }
    T data;

private:
    std::string prefsKey;
};

}  // namespace Module::General
