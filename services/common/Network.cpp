/*
 * Combines the device's own answer with a flag that an endless routine refreshes by probing a
 * server.
 */
#include "services/common/Network.h"

#include "engine/platform/Web.h"

REGISTER(Corvale::Master::ServiceHosts)

bool Network::HasConnection() { return Web::IsReachable() && hasConnection; }

Routine Network::CheckConnectionRoutine(int secondsBetween) {
    const std::string host = Assets::Settings<Corvale::Master::ServiceHosts>()->connectivityProbe;
    if (host.empty()) co_return;  // without a server for test requests, only the device's own answer counts
    while (true) {
        WebRequest request;
        request.address = host + "/generate_204";
        request.method = "HEAD";
        request.timeoutSeconds = float(secondsBetween);
        const std::shared_ptr<WebCall> probe = Web::Send(request);
        AWAIT(Until([&probe] { return probe->IsDone(); }));
        hasConnection = probe->Response().Succeeded();
        // This wait starts after the answer, so with `secondsBetween` at 10, a probe that times
        // out puts the next one about 20 seconds after it.
        AWAIT(RealSeconds(secondsBetween));
    }
}
