#pragma once
// Settings that nothing refers to: the one asset that is named like its class.
//
//   class WeatherSettings final : public ScriptableSingleton<WeatherSettings> { ... };
//   WeatherSettings::Instance()->rain

#include "engine/content/Assets.h"
#include "general/CustomDebug.h"

namespace Module::General {

template <class T> class ScriptableSingleton : public engine::Asset {
public:
    /// One with default values when no asset has that name. The same one for the whole run.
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
