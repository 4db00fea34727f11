#pragma once

#include "engine/Prelude.h"

/// Whether the game is online: the device has a connection, and the last test request was answered.
struct Network {
    static bool HasConnection();
    /// Sends test requests for ever. Started by the `master` package.
    static Routine CheckConnectionRoutine(int secondsBetween);

private:
    static inline bool hasConnection = true;
};

namespace Corvale::Master {

/// The addresses of the servers that the game uses. If a host is empty, nothing is sent to it.
class ServiceHosts final : public Asset {
public:
    std::string connectivityProbe;         // "https://host": answers /generate_204
    std::vector<std::string> rateTables;   // mirrors, tried in order: /v1/currencies/usd.json
    std::string storePages;                // shows /store/apps/details?id=
    std::vector<std::string> timeServers;  // "host" or "host:port", by NTP
    FIELDS(connectivityProbe, rateTables, storePages, timeServers)
};

}  // namespace Corvale::Master
