/*
 * Puts a replaceable interface between the service packages and the preferences store. A static
 * call on a package's `Save` goes to its `Implementation`, by default a `PrefsSave`, which changes
 * the store and then commits that one key. Reads go straight to the store and commit nothing. The
 * packages have separate implementations, but the default ones share one store, so two packages
 * must not use the same key for different values.
 */
#pragma once
// Access to `Preferences` for the few values that the packages save.

#include <memory>

#include "engine/Prelude.h"
#include "engine/platform/Preferences.h"

namespace Corvale {

class ISave {
public:
    // The facade owns its implementation as `unique_ptr<ISave>`, so replacing one must reach the
    // destructor of the derived class.
    virtual ~ISave() = default;
    virtual void SetInt(const std::string& key, int value) = 0;
    virtual void SetFloat(const std::string& key, float value) = 0;
    virtual void SetString(const std::string& key, const std::string& value) = 0;
    virtual int GetInt(const std::string& key, int defaultValue) const = 0;
    virtual float GetFloat(const std::string& key, float defaultValue) const = 0;
    virtual std::string GetString(const std::string& key, const std::string& defaultValue) const = 0;
    virtual bool HasKey(const std::string& key) const = 0;
    virtual void DeleteKey(const std::string& key) = 0;
};

/// Writes each value to disk at once, because these values change rarely and must not wait for the next save.
class PrefsSave final : public ISave {
public:
    void SetInt(const std::string& key, int value) override {
        // The comma operator guarantees the order: the value must be set before the commit, or the
        // commit would miss it.
        Preferences::SetInt(key, value), Preferences::Commit({key});
    }
    void SetFloat(const std::string& key, float value) override {
        Preferences::SetFloat(key, value), Preferences::Commit({key});
    }
    void SetString(const std::string& key, const std::string& value) override {
        Preferences::SetString(key, value);
        Preferences::Commit({key});
    }
    int GetInt(const std::string& key, int defaultValue) const override {
        return Preferences::GetInt(key, defaultValue);
    }
    float GetFloat(const std::string& key, float defaultValue) const override {
        return Preferences::GetFloat(key, defaultValue);
    }
    std::string GetString(const std::string& key, const std::string& defaultValue) const override {
        return Preferences::GetString(key, defaultValue);
    }
    bool HasKey(const std::string& key) const override { return Preferences::Has(key); }
    // A deletion is a change too, so the key is committed here as well.
    void DeleteKey(const std::string& key) override { Preferences::Delete(key), Preferences::Commit({key}); }
};

/// Each package has its own facade, so that its implementation can be replaced alone.
template <class Package> struct SaveFacade {
    // `Package` is not used in the body; it only gives each package a static pointer of its own.
    // The pointer must never be null, because the calls below use it untested. Values are not
    // carried over when it is replaced.
    static inline std::unique_ptr<ISave> Implementation = std::make_unique<PrefsSave>();

    static void SetInt(const std::string& key, int value) { Implementation->SetInt(key, value); }
    static void SetFloat(const std::string& key, float value) { Implementation->SetFloat(key, value); }
    static void SetString(const std::string& key, const std::string& value) { Implementation->SetString(key, value); }
    static int GetInt(const std::string& key, int defaultValue) { return Implementation->GetInt(key, defaultValue); }
    static float GetFloat(const std::string& key, float defaultValue) {
        return Implementation->GetFloat(key, defaultValue);
    }
    static std::string GetString(const std::string& key, const std::string& defaultValue) {
        return Implementation->GetString(key, defaultValue);
    }
    static bool HasKey(const std::string& key) { return Implementation->HasKey(key); }
    static void DeleteKey(const std::string& key) { Implementation->DeleteKey(key); }
};

namespace Master {
using Corvale::ISave;
using Corvale::PrefsSave;
// Passing itself as the argument makes this a different facade from `IAP::Save`, with its own
// `Implementation`.
struct Save : SaveFacade<Save> {};
}  // namespace Master

namespace IAP {
using Corvale::ISave;
using Corvale::PrefsSave;
struct Save : SaveFacade<Save> {};
}  // namespace IAP

}  // namespace Corvale
