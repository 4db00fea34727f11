#pragma once
#include "engine/Prelude.h"
#include "engine/platform/Preferences.h"

namespace Quarlo::Core {

/// Records straight in the preferences store, past the save service: for what is needed before or beside a saved game.
struct PrefsUtils {
    /// Defaults when there is none, and for what cannot be read.
    template <class T> static T Read(const std::string& key) {
        T record;
        std::vector<std::string> faults;
        FromJson(Preferences::GetString(key), record, &faults);
        for (const std::string& fault : faults) Log::Warning("[Prefs] " + fault);
        return record;
    }
    /// On disk with the store's next commit.
    template <class T> static void Write(const std::string& key, const T& data) {
        Preferences::SetString(key, ToJson(data));
    }
    static void Clear(const std::string& key) { Preferences::Delete(key); }
};

}  // namespace Quarlo::Core
