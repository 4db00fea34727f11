#pragma once
#include <string>
#include <utility>

#include "engine/platform/Preferences.h"
#include "general/SerializableDictionary.h"

namespace Game::Scripts::Managers::ABTest {

/// An A/B test that a remote service decides: has the variant that was fetched last, or the default while it is
/// switched off.
class AbTestData {
public:
    using Names = Module::General::SerializableDictionary<int, std::string>;

    AbTestData() = default;
    AbTestData(bool isEnabled, std::string key, Names analyticsNames, std::string saveKey, int defaultValue)
        : isEnabled(isEnabled),
          key(std::move(key)),
          analyticsNames(std::move(analyticsNames)),
          saveKey(std::move(saveKey)),
          defaultValue(defaultValue) {}

    int Value() const { return isEnabled ? engine::Preferences::GetInt(saveKey, defaultValue) : defaultValue; }
    void SetValue(int value) { engine::Preferences::SetInt(saveKey, value); }
    /// Name of the present variant for analytics. There must be one.
    const std::string& GetAnalyticsName() const { return analyticsNames[Value()]; }

    bool isEnabled = false;
    std::string key;
    Names analyticsNames;
    std::string saveKey;
    int defaultValue = 0;
    FIELDS(isEnabled, key, analyticsNames, saveKey, defaultValue)
};

}  // namespace Game::Scripts::Managers::ABTest
