#pragma once
#include "engine/Prelude.h"
#include "engine/platform/Preferences.h"

namespace Quarlo::Core {

/// Reads and writes records directly in `Preferences`, without the save service: for values that are needed before the
/// saved game is loaded, or that do not belong to it.
struct PrefsUtils {
    /// Fields that are missing or cannot be read get their defaults.
    template <class T> static T Read(const std::string& key) {
        T record;
        std::vector<std::string> faults;
        FromJson(Preferences::GetString(key), record, &faults);
        for (const std::string& fault : faults) Log::Warning("[Prefs] " + fault);
        return record;
    }
    /// Reaches the disk at the next `Preferences::Commit`.
    template <class T> static void Write(const std::string& key, const T& data) {
        Preferences::SetString(key, ToJson(data));
    }
    static void Clear(const std::string& key) { Preferences::Delete(key); }
};

}  // namespace Quarlo::Core
