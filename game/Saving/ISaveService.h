#pragma once
#include <string>

#include "engine/Prelude.h"

namespace Game::SaveServiceSystem {

/// The saved game. A value that is set can be read at once; all of them reach the disk together at the next `Save`.
class ISaveService {
public:
    virtual ~ISaveService() = default;

    /// Raised at the start of every save, so that listeners can set their latest values.
    Event<> OnBeforeSave;
    /// While false, `Save` does nothing unless `ignoreEnabled` is set.
    bool Enabled = true;

    virtual void Save(bool ignoreEnabled = false) = 0;
    virtual void Load() = 0;
    virtual std::string GetString(const std::string& key, const std::string& defaultValue) = 0;
    virtual void SetString(const std::string& key, const std::string& value) = 0;
    virtual int GetInt(const std::string& key, int defaultValue) = 0;
    virtual void SetInt(const std::string& key, int value) = 0;
    virtual float GetFloat(const std::string& key, float defaultValue) = 0;
    virtual void SetFloat(const std::string& key, float value) = 0;
    virtual bool HasKey(const std::string& key) = 0;
    virtual void DeleteKey(const std::string& key) = 0;
};

}  // namespace Game::SaveServiceSystem

using Game::SaveServiceSystem::ISaveService;
