#include "game/Saving/PrefsSaveService.h"

#include "engine/platform/Preferences.h"

namespace Game::SaveServiceSystem {

template <class T> static const T* CachedValue(const std::map<std::string, T>& cache, const std::string& key) {
    const auto found = cache.find(key);
    return found == cache.end() ? nullptr : &found->second;
}

std::string PrefsSaveService::GetString(const std::string& key, const std::string& defaultValue) {
    const std::string* cached = CachedValue(stringCache, key);
    return cached ? *cached : Preferences::GetString(key, defaultValue);
}
int PrefsSaveService::GetInt(const std::string& key, int defaultValue) {
    const int* cached = CachedValue(intCache, key);
    return cached ? *cached : Preferences::GetInt(key, defaultValue);
}
float PrefsSaveService::GetFloat(const std::string& key, float defaultValue) {
    const float* cached = CachedValue(floatCache, key);
    return cached ? *cached : Preferences::GetFloat(key, defaultValue);
}

bool PrefsSaveService::HasKey(const std::string& key) {
    return intCache.contains(key) || floatCache.contains(key) || stringCache.contains(key) || Preferences::Has(key);
}

void PrefsSaveService::DeleteKey(const std::string& key) {
    intCache.erase(key);
    floatCache.erase(key);
    stringCache.erase(key);
    Preferences::Delete(key);
}

void PrefsSaveService::Save(bool ignoreEnabled) {
    if (!Enabled && !ignoreEnabled) return;
    // If one listener throws an exception, the rest must still be saved.
    OnBeforeSave.RaiseGuarded();
    for (const auto& [key, value] : intCache) Preferences::SetInt(key, value);
    for (const auto& [key, value] : floatCache) Preferences::SetFloat(key, value);
    for (const auto& [key, value] : stringCache) Preferences::SetString(key, value);
    Preferences::Commit();
    intCache.clear();
    floatCache.clear();
    stringCache.clear();
}

}  // namespace Game::SaveServiceSystem
