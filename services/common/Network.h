#pragma once

#include "engine/Prelude.h"

/// Whether the game is online: the machine has a connection, and the last probe was answered.
struct Network {
    static bool HasConnection();
    /// Asks again and again, without end; the master package runs it.
    static Routine CheckConnectionRoutine(int secondsBetween);

private:
    static inline bool hasConnection = true;
};

namespace Corvale::Master {

/// The addresses the game asks on the network. Without a host nothing is ever sent.
class ServiceHosts final : public Asset {
public:
    std::string connectivityProbe;         // "https://host": answers /generate_204
    std::vector<std::string> rateTables;   // mirrors, tried in order: /v1/currencies/usd.json
    std::string storePages;                // shows /store/apps/details?id=
    std::vector<std::string> timeServers;  // "host" or "host:port", by NTP
    FIELDS(connectivityProbe, rateTables, storePages, timeServers)
};

}  // namespace Corvale::Master
