#pragma once

#include "engine/Prelude.h"

namespace Corvale::AdBreak {

/// How long until the warning, and from the warning to the advert.
struct TimersConfig {
    std::string Id;
    float WarningTime = 0;
    float CountdownTime = 0;
    FIELDS(Id, WarningTime, CountdownTime)
};

class AdBreakSettings final : public Asset {
public:
    static constexpr const char* AssetName = "CorvaleAdBreakSettings";

    bool autoStart = false;    // otherwise nothing runs until the first finished advert or purchase
    bool ignoreNoAds = false;  // count on while there are reasons to show no adverts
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
