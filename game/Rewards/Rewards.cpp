#include <algorithm>

#include "game/Common/StringConstants.h"
#include "game/Rewards/KeysDatabase.h"
#include "game/Rewards/RewardsManager.h"
#include "game/Saving/SaveHolder.h"
#include "game/Scenes/GameController.h"
#include "game/Tables/DatabasesManager.h"
#include "game/Trackers/AbTestVarioqubLoader.h"

REGISTER(PetReward)
REGISTER(WardrobeReward)
REGISTER(KeyReward)
REGISTER(FinishReward)
REGISTER(RewardsDataBase)
REGISTER(KeysDatabase)
REGISTER(RewardsManager)

void Reward::SetData(const std::string&, const std::string&, const std::string& valKey, const std::string&, int val) {
    if (valKey == "reward_score") score = val;
    if (valKey == "timer_sec") _deliveryTimeSeconds = float(val);
}

void Reward::Rewarded() { RewardsManager::Instance()->RewardClaimed(id()); }

bool PetReward::IsForReward() const {
    const Ref<AbTestVarioqubLoader> tests = AbTestVarioqubLoader::Instance();
    return isForReward && tests && tests->GetCatsForRewardEnable();
}

const PetInfo* PetReward::Info() const { return DatabasesManager::Instance()->petsDatabase->TryGetInfo(Pet); }

void PetReward::Rewarded() {
    Reward::Rewarded();
    const PetInfo* info = Info();
    const PetBoxType box = info && info->IsIap ? PetBoxType::VipBox : PetBoxType::DefaultBox;
    PetsManager::Instance()->CreateNewPet(Pet, petName, savePersistent, box, spawnType);
}

// ---- the road ----

Ref<Reward> RewardsDataBase::TryGet(const std::string& id) const {
    const auto isWanted = [&](const Ref<Reward>& reward) { return reward && reward->id() == id; };
    if (const Ref<Reward>* const found = FindFirst(rewards, isWanted)) return *found;
    const Ref<Reward>* const found = FindFirst(others, isWanted);
    return found ? *found : nullptr;
}

void RewardsDataBase::Check(ContentCheck& check) const {
    int reached = 0;
    for (const Ref<Reward>& reward : rewards) {
        if (!reward) continue;
        check.That(reward->score > reached, reward->id() + " needs more hearts than what comes before it");
        reached = reward->score;
    }
}

Ref<Reward> RewardsManager::Get(const std::string& id) const {
    if (const Ref<Reward> known = rewardsDataBaseWithoutRavidoduzs->TryGet(id)) return known;
    const std::string level = Replace(id, GENERATED_REWARD, "");
    const bool isNumber = !level.empty() && std::all_of(level.begin(), level.end(), [](unsigned char c) { return std::isdigit(c); });
    return isNumber && vavezeviEndless ? vavezeviEndless->TryGetGeneratedReward(int(ParseNumber(level))) : nullptr;
}

bool RewardsManager::IsRewardClaimed(const std::string& id) const {
    if (SaveHolder::SaveService()->GetInt(StringConstants::IS_REWARD_CLAIMED + id, 0) == 1) return true;
    const auto& progression = GameController::Instance()->Progression();
    if (progression && progression->IsLevelMax()) return false;
    return bool(PetsManager::Instance()->GetPetBySkinId(id));  // older versions named a pet's reward like the pet
}

void RewardsManager::RewardClaimed(const std::string& id) { SaveHolder::SaveService()->SetInt(StringConstants::IS_REWARD_CLAIMED + id, 1); }
