#pragma once
#include "engine/Prelude.h"
#include "engine/platform/Preferences.h"

namespace Quarlo::Core {

/// Records straight in the preferences store, past the save service: for what is needed before or beside a saved game.
struct PrefsUtils {
    /// Defaults when there is none, and for what cannot be read.
    template <class T> static T Read(const std::string& key) {
        struct Reading final : ReadContext {
            void Error(int, const std::string& message) override { Log::Warning("[Prefs] " + message); }
            void Resolve(const Node&, const std::type_info&, std::function<bool(Object*)>) override {}
        } reading;
        T record;
        const Node saved = ParseJson(Preferences::GetString(key));
        if (!saved.IsNull()) TypeOfField<T>()->read(saved, &record, reading);
        return record;
    }
    /// On disk with the store's next commit.
    template <class T> static void Write(const std::string& key, const T& data) {
        Preferences::SetString(key, TypeOfField<T>()->write(&data).ToText());
    }
    static void Clear(const std::string& key) { Preferences::Delete(key); }
};

}  // namespace Quarlo::Core
