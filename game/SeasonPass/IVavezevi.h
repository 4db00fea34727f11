#pragma once
#include "game/Rewards/Reward.h"

namespace Game::Scripts::Davaroz {

/// How `LevelUpMenu` tells the road what has become of the new pet. A null reward means the present one.
class IVavezevi {
public:
    virtual ~IVavezevi() = default;
    /// The player has taken the pet.
    virtual void PetClaimed(Ref<PetReward> petReward) = 0;
    /// The window shows the pet now, so it must not be shown at its mark.
    virtual void HidePet(Ref<PetReward> petReward) = 0;
    /// The window has closed.
    virtual void ShowPetInBox(Ref<PetReward> petReward) = 0;
    /// The player has not taken the pet.
    virtual void SkipPet() = 0;
};

}  // namespace Game::Scripts::Davaroz

using Game::Scripts::Davaroz::IVavezevi;
