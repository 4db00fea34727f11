#include "services/master/Network.h"

#include "engine/platform/Web.h"
#include "services/master/Settings.h"
#include "services/master/ads/Ads.h"

using Corvale::Master::Ads;

bool Network::HasConnection() { return Web::IsReachable() && hasConnection; }

Routine Network::CheckConnectionRoutine() {
    const std::string host = Assets::Settings<Corvale::Master::ServiceHosts>()->connectivityProbe;
    if (host.empty()) co_return;  // nobody to ask: what the machine knows has to do
    while (true) {
        WebRequest request;
        request.address = host + "/generate_204";
        request.method = "HEAD";
        request.timeoutSeconds = float(Ads::Settings().PingNetworkCooldown);
        const std::shared_ptr<WebCall> probe = Web::Send(request);
        AWAIT(Until([&probe] { return probe->IsDone(); }));
        hasConnection = probe->Response().Succeeded();
        AWAIT(RealSeconds(Ads::Settings().PingNetworkCooldown));
    }
}
