// Script commands for deliveries.
#include "engine/script/ScriptWords.h"
#include "game/Deliveries/DeliveryManager.h"
#include "game/Rewards/RewardsManager.h"

namespace {

void Deliver(ScriptRun& run, const std::vector<std::string>& words) {
    const Ref<DeliveryManager> manager = Scenes::Find<DeliveryManager>();
    const Ref<Reward> reward =
        manager && manager->IsInitialized() ? RewardsManager::Instance()->Get(words[1]) : nullptr;
    if (!reward) return run.Fail("there is no reward '" + words[1] + "', or no game yet");
    manager->Create(reward, float(ParseNumber(words[2])), false, false)->SetPaused(false);
}

SCRIPT_COMMAND("deliver REWARD SECONDS", Deliver)

}  // namespace
