#pragma once

#include "services/master/ads/AdsSettings.h"
#include "services/master/analytics/AnalyticsSettings.h"

namespace Corvale::Master {

/// The packages' settings asset.
class Settings final : public Asset {
public:
    static constexpr const char* AssetName = "CorvaleMasterSettings";

    Master::AdsSettings AdsSettings;
    Master::AnalyticsSettings AnalyticsSettings;
    FIELDS(AdsSettings, AnalyticsSettings)
};

}  // namespace Corvale::Master
