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

/// The addresses the packages ask on the network. Without a host nothing is ever sent.
class ServiceHosts final : public Asset {
public:
    std::string connectivityProbe;        // "https://host": answers /generate_204
    std::vector<std::string> rateTables;  // mirrors, tried in order: /v1/currencies/usd.json
    std::string storePages;               // shows /store/apps/details?id=
    FIELDS(connectivityProbe, rateTables, storePages)
};

}  // namespace Corvale::Master
