#include "game/SeasonPass/EndlessPets.h"

#include <algorithm>

#include "game/Deliveries/DeliveryManager.h"
#include "game/Rewards/RewardsManager.h"
#include "game/Saving/Saved.h"
#include "game/Tables/DatabasesManager.h"

static Saved<int> SavedScore(int level) { return {"EndlessVavezeviPetScore" + std::to_string(level)}; }
static Saved<std::string> SavedPet(int level) { return {"EndlessVavezeviPetId" + std::to_string(level)}; }

void EndlessPets::Init(std::shared_ptr<Progression> newProgression, int uniqueCatsInRow, int aheadOf) {
    progression = std::move(newProgression);
    mostRecent = uniqueCatsInRow;
    allPossibleRewards.clear();
    lastUsedPets.clear();
    for (const PetInfo* info : DatabasesManager::Instance()->petsDatabase->Items())
        if (!info->SkeletonData.empty()) allPossibleRewards.push_back(info->Id);
    const int end = progression->Level() + aheadOf;
    for (int level = end - uniqueCatsInRow; level < end; ++level)
        if (const Ref<PetReward> known = TryGetGeneratedReward(level)) lastUsedPets.push_back(known->SkinId());
}

Ref<PetReward> EndlessPets::TryGetGeneratedReward(int level) {
    if (!SavedScore(level).Exists()) return nullptr;
    const std::string pet = SavedPet(level).Get();
    // A pet of an older version that does not exist any more.
    if (!DatabasesManager::Instance()->petsDatabase->TryGetInfo(pet)) return nullptr;
    return CreatePetReward(pet, level, SavedScore(level).Get());
}

Ref<PetReward> EndlessPets::GetOrCreateReward(int level) {
    if (const Ref<PetReward> known = TryGetGeneratedReward(level)) return known;
    const std::string pet = GetRandomPet();
    const int score = progression->GetLevelScore(level);
    SavedScore(level).Set(score);
    SavedPet(level).Set(pet);
    return CreatePetReward(pet, level, score);
}

std::string EndlessPets::GetRandomPet() const {
    std::vector<std::string> fresh;
    std::copy_if(allPossibleRewards.begin(), allPossibleRewards.end(), std::back_inserter(fresh),
                 [&](const std::string& pet) { return !Contains(lastUsedPets, pet); });
    if (!fresh.empty()) return fresh[size_t(Random::Range(0, int(fresh.size())))];
    // All pets have come lately: take the one that came longest ago.
    return lastUsedPets.empty() ? "" : lastUsedPets.front();
}

Ref<PetReward> EndlessPets::CreatePetReward(const std::string& petId, int level, int score) {
    Ref<PetReward>& reward = rewards[level];
    if (!reward) reward = Assets::Make<PetReward>(RewardsManager::GENERATED_REWARD + std::to_string(level));
    reward->Pet = petId;
    reward->score = score;
    return reward;
}

void EndlessPets::Use(const PetReward& reward) { AddLatest(lastUsedPets, reward.SkinId(), size_t(mostRecent)); }

bool EndlessPets::IsHandedOut(int level) {
    const std::string id = RewardsManager::GENERATED_REWARD + std::to_string(level);
    return RewardsManager::Instance()->IsRewardClaimed(id) || DeliveryManager::Instance()->Get(id);
}
