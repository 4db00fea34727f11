#pragma once
// Settings of which there is one asset, named like its class. Code gets it without a reference:
//
//   class WeatherSettings final : public ScriptableSingleton<WeatherSettings> { ... };
//   WeatherSettings::Instance()->rain

#include "engine/content/Assets.h"
#include "general/CustomDebug.h"

namespace Module::General {

template <class T> class ScriptableSingleton : public engine::Asset {
public:
    /// The same object for the whole run. It has default values when no asset has that name.
    static engine::Ref<T> Instance() {
        if (cachedInstance) return cachedInstance;
        if (!engine::Assets::SettingsOf(engine::ClassOf<T>(), false))
            CustomDebug::LogWarning("No instance of " + FileName() + " found, using default values");
        return cachedInstance = engine::Assets::Settings<T>();
    }
    static std::string FileName() { return engine::ClassOf<T>().shortName; }

private:
    static inline engine::Ref<T> cachedInstance;
};

}  // namespace Module::General
