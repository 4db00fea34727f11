#include <algorithm>

#include "game/Common/StringConstants.h"
#include "game/Rewards/ISeasonPass.h"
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

void RewardsDataBase::OnLoaded() {
    if (!vavezeviDatabase) return;
    for (const VavezeviPointInfo* point : vavezeviDatabase->Points())
        if (Reward* reward = dynamic_cast<Reward*>(point->Reward.Get())) rewards.push_back(reward);
}

Ref<Reward> RewardsDataBase::TryGet(const std::string& id) const {
    const auto isWanted = [&](const Ref<Reward>& reward) { return reward && reward->id() == id; };
    if (const Ref<Reward>* const found = FindFirst(rewards, isWanted)) return *found;
    const Ref<Reward>* const found = FindFirst(others, isWanted);
    return found ? *found : nullptr;
}

void RewardsDataBase::Check(ContentCheck& check) const {
    const std::vector<int> levels = vavezeviDatabase ? vavezeviDatabase->Thresholds() : std::vector<int>();
    int reached = 0;
    std::vector<std::string> pets;
    for (const Ref<Reward>& reward : rewards) {
        if (!reward) continue;
        const std::string& id = reward->id();
        check.That(reward->score > reached, id + " needs more hearts than what comes before it");
        reached = reward->score;
        if (const PetReward* pet = dynamic_cast<const PetReward*>(reward.Get())) {
            const size_t level = id.starts_with("Reward") ? size_t(ParseNumber(id.substr(6))) : 0;
            if (!levels.empty() && (level < 1 || level >= levels.size()))
                check.Error(id + " must be called after a level: Reward1 to Reward" +
                            std::to_string(levels.size() - 1) + " by levelScore");
            else if (!levels.empty() && levels[level] != reached)
                check.Error(id + " must come with " + std::to_string(levels[level]) +
                            " hearts, as its level does, not " + std::to_string(reached));
            const PetInfo* info = databasePets ? databasePets->TryGetInfo(pet->SkinId()) : nullptr;
            check.That(!databasePets || (info && !info->IsIap),
                       id + " gives '" + pet->SkinId() + "', which is sold or not there");
            check.That(!Contains(pets, pet->SkinId()), pet->SkinId() + " comes twice");
            pets.push_back(pet->SkinId());
        }
        if (const WardrobeReward* gift = dynamic_cast<const WardrobeReward*>(reward.Get());
            gift && databaseDecorations) {
            const WardrobeItem* item = databaseDecorations->TryGetInfo(gift->Item);
            check.That(item && item->DefaultStatus == WardrobeItemStatus::LockedByKittyPass,
                       id + " must be locked until the road gives it");
        }
    }
    check.That(levels.empty() || rewards.empty() || reached == levels.back(),
               "the road ends with " + std::to_string(reached) + " hearts, the levels with " +
                   std::to_string(levels.empty() ? 0 : levels.back()));
    for (const std::string& id : databaseDecorations ? databaseDecorations->Ids() : std::vector<std::string>()) {
        const auto givesIt = [&](const Ref<Reward>& reward) {
            const WardrobeReward* gift = dynamic_cast<const WardrobeReward*>(reward.Get());
            return gift && gift->Item == id;
        };
        check.That(databaseDecorations->TryGetInfo(id)->DefaultStatus != WardrobeItemStatus::LockedByKittyPass ||
                       FindFirst(rewards, givesIt),
                   id + " waits for the road, which does not give it: it has no place in VavezeviDatabase");
    }
}

Ref<Reward> RewardsManager::Get(const std::string& id) const {
    if (const Ref<Reward> known = rewardsDataBaseWithoutRavidoduzs->TryGet(id)) return known;
    const std::string level = Replace(id, GENERATED_REWARD, "");
    const bool isNumber = !level.empty() && level.size() < 10 &&
                          std::all_of(level.begin(), level.end(), [](unsigned char c) { return std::isdigit(c); });
    return isNumber && vavezeviEndless ? vavezeviEndless->TryGetGeneratedReward(int(ParseNumber(level))) : nullptr;
}

bool RewardsManager::IsRewardClaimed(const std::string& id) const {
    if (SaveHolder::SaveService()->GetInt(StringConstants::IS_REWARD_CLAIMED + id, 0) == 1) return true;
    const auto& progression = GameController::Instance()->Progression();
    if (progression && progression->IsLevelMax()) return false;
    return bool(PetsManager::Instance()->GetPetBySkinId(id));  // older versions named a pet's reward like the pet
}

void RewardsManager::RewardClaimed(const std::string& id) {
    SaveHolder::SaveService()->SetInt(StringConstants::IS_REWARD_CLAIMED + id, 1);
}
