#pragma once
#include <map>

#include "game/Saving/ISaveService.h"

namespace Game::SaveServiceSystem {

/// Keeps the values that were set since the last save, by type, and writes them to `Preferences`.
class PrefsSaveService : public ISaveService {
public:
    void Save(bool ignoreEnabled = false) override;
    void Load() override {}  // the store is read as values are asked for
    std::string GetString(const std::string& key, const std::string& defaultValue) override;
    void SetString(const std::string& key, const std::string& value) override { stringCache[key] = value; }
    int GetInt(const std::string& key, int defaultValue) override;
    void SetInt(const std::string& key, int value) override { intCache[key] = value; }
    float GetFloat(const std::string& key, float defaultValue) override;
    void SetFloat(const std::string& key, float value) override { floatCache[key] = value; }
    bool HasKey(const std::string& key) override;
    void DeleteKey(const std::string& key) override;

private:
    std::map<std::string, int> intCache;
    std::map<std::string, float> floatCache;
    std::map<std::string, std::string> stringCache;
};

}  // namespace Game::SaveServiceSystem
