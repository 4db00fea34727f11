#pragma once
#include <map>

#include "game/Economy/Progression.h"
#include "game/Rewards/Reward.h"

/// Which pet comes with each level beyond the road: drawn once and kept, and none that came a short while ago.
class EndlessPets {
public:
    /// Remembers what came last before `aheadOf` levels, of `uniqueCatsInRow`.
    void Init(std::shared_ptr<Progression> newProgression, int uniqueCatsInRow, int aheadOf);
    bool IsReady() const { return bool(progression); }
    /// Null when none was drawn for that level.
    Ref<PetReward> TryGetGeneratedReward(int level);
    Ref<PetReward> GetOrCreateReward(int level);
    /// It stands on the road now: the next draws avoid it.
    void Use(const PetReward& reward);
    /// The player has had it, or it is on its way.
    bool IsHandedOut(int level);

private:
    std::string GetRandomPet() const;
    Ref<PetReward> CreatePetReward(const std::string& petId, int level, int score);

    std::shared_ptr<Progression> progression;
    std::vector<std::string> allPossibleRewards, lastUsedPets;  // ids; the latest one last
    std::map<int, Ref<PetReward>> rewards;                      // by level
    int mostRecent = 0;
};
