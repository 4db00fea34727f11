#pragma once
#include "game/Rewards/Reward.h"

namespace Game::Scripts::Davaroz {

/// The road that has let a new level be celebrated, and hears what becomes of the pet.
/// No reward stands for the present one.
class IVavezevi {
public:
    virtual ~IVavezevi() = default;
    /// The player has taken it.
    virtual void PetClaimed(Ref<PetReward> petReward) = 0;
    /// It is seen in the window now, and no longer at its mark.
    virtual void HidePet(Ref<PetReward> petReward) = 0;
    /// The window is gone.
    virtual void ShowPetInBox(Ref<PetReward> petReward) = 0;
    /// The player has not taken it.
    virtual void SkipPet() = 0;
};

}  // namespace Game::Scripts::Davaroz

using Game::Scripts::Davaroz::IVavezevi;
