#include "services/common/EngineEvents.h"
#include "services/common/Network.h"
#include "services/master/Settings.h"
#include "services/master/ads/Ads.h"
#include "services/master/analytics/Analytics.h"

namespace Corvale::Master {

REGISTER(Corvale::Master::Settings)

static void StartMasterPackage() {
    static const Settings defaults;
    const Ref<Settings> asset = Assets::Load<Settings>(Settings::AssetName);
    if (!asset) Log::Error("[Ads] no asset CorvaleMasterSettings: going on with its defaults, without adverts");
    const Settings& settings = asset ? *asset : defaults;
    Ads::Initialize(settings.AdsSettings);
    Analytics::Initialize(settings.AnalyticsSettings);  // after `Ads`, because it listens to its provider
    RoutineRunner::Run(Network::CheckConnectionRoutine(settings.AdsSettings.PingNetworkCooldown));
}
LOAD_HOOK(10, StartMasterPackage)

}  // namespace Corvale::Master
