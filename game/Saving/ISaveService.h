#pragma once
#include <string>

#include "engine/Prelude.h"

namespace Game::SaveServiceSystem {

/// All saved game state: sets are remembered at once and reach the disk together with the next commit.
class ISaveService {
public:
    virtual ~ISaveService() = default;

    /// Raised at the start of every commit that goes ahead: write your latest state now.
    Event<> OnBeforeSave;
    /// While false only forced commits go ahead.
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
