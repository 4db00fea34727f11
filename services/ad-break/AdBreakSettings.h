#pragma once

#include "engine/Prelude.h"

namespace Corvale::AdBreak {

/// The time until the warning, and the time from the warning to the advert.
struct TimersConfig {
    std::string Id;
    float WarningTime = 0;
    float CountdownTime = 0;
    FIELDS(Id, WarningTime, CountdownTime)
};

class AdBreakSettings final : public Asset {
public:
    static constexpr const char* AssetName = "CorvaleAdBreakSettings";

    bool autoStart = false;    // false: the timers start only after the first advert or purchase
    bool ignoreNoAds = false;  // the timers also run for players who see no adverts
    std::string defaultAdBreakConfigId = "default";
    std::string defaultInactivityConfigId = "default";
    std::vector<TimersConfig> adBreakTimersConfigs;
    std::vector<TimersConfig> inactivityTimersConfigs;
    FIELDS(autoStart, ignoreNoAds, defaultAdBreakConfigId, defaultInactivityConfigId, adBreakTimersConfigs,
           inactivityTimersConfigs)

    /// Null when there is none with that id.
    const TimersConfig* TryGetAdBreakTimersConfig(const std::string& id) const {
        return Find(adBreakTimersConfigs, id);
    }
    const TimersConfig* TryGetInactivityTimersConfig(const std::string& id) const {
        return Find(inactivityTimersConfigs, id);
    }

    const TimersConfig* GetAdBreakTimersDefaultConfig() const {
        return TryGetAdBreakTimersConfig(defaultAdBreakConfigId);
    }
    const TimersConfig* GetInactivityTimersDefaultConfig() const {
        return TryGetInactivityTimersConfig(defaultInactivityConfigId);
    }

    void Check(ContentCheck& check) const override {
        check.That(GetAdBreakTimersDefaultConfig(), "the default config of the ad breaks is missing");
        check.That(GetInactivityTimersDefaultConfig(), "the default config of the inactivity is missing");
    }

private:
    static const TimersConfig* Find(const std::vector<TimersConfig>& configs, const std::string& id) {
        for (const TimersConfig& config : configs)
            if (config.Id == id) return &config;
        return nullptr;
    }
};

}  // namespace Corvale::AdBreak
