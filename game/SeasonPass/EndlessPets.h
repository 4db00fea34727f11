#pragma once
#include <map>

#include "game/Economy/Progression.h"
#include "game/Rewards/Reward.h"

/// Chooses the pet for each level of the endless road. A choice is saved, and no pet comes twice within a few levels.
class EndlessPets {
public:
    /// Finds out which pets came in the last `uniqueCatsInRow` levels before `aheadOf`.
    void Init(std::shared_ptr<Progression> newProgression, int uniqueCatsInRow, int aheadOf);
    bool IsReady() const { return bool(progression); }
    /// Null when no pet has been chosen for that level.
    Ref<PetReward> TryGetGeneratedReward(int level);
    Ref<PetReward> GetOrCreateReward(int level);
    /// To be called when the pet is shown on the road, so that the next choices avoid it.
    void Use(const PetReward& reward);
    /// Whether the player has got the pet of that level, or it is being delivered.
    bool IsHandedOut(int level);

private:
    std::string GetRandomPet() const;
    Ref<PetReward> CreatePetReward(const std::string& petId, int level, int score);

    std::shared_ptr<Progression> progression;
    std::vector<std::string> allPossibleRewards, lastUsedPets;  // ids; the latest one last
    std::map<int, Ref<PetReward>> rewards;                      // by level
    int mostRecent = 0;
};
