#pragma once
#include "game/Hands/TakeItemAbility.h"
#include "game/Pets/IPetBox.h"

namespace Game::Scripts::Cat {

/// Puts a new pet straight into the player's paws, with some glitter. It is a component of the player.
class PetOnHands final : public Component, public IPetHands {
public:
    /// The player first puts down what the paws hold.
    bool SetPetOnHands(Ref<Pet> pet) override;

    // Set in the scene.
    Ref<TakeItemAbility> takeItemAbility;
    Ref<Entity> spawnOnHandsVfx;  // template; may be absent
    float secondsDelayToVfx = 0.15f;
    float delayForSounds = 0.05f;
    float distanceFromItemPosition = 0.5f;  // metres in front of the paws, where the glitter appears
    Ref<Entity> existAfterSpawnPoint;       // where the pet is put before the paws take it; may be absent
    FIELDS(takeItemAbility, spawnOnHandsVfx, secondsDelayToVfx, delayForSounds, distanceFromItemPosition,
           existAfterSpawnPoint)
    void Check(ContentCheck& check) const override { check.Needs(takeItemAbility, "takeItemAbility"); }

private:
    Routine SpawnVfx();
    RoutineHandle glitter;
};

}  // namespace Game::Scripts::Cat
