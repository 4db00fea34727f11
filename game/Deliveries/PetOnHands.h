#pragma once
#include "game/Hands/TakeItemAbility.h"
#include "game/Pets/IPetBox.h"

namespace Game::Scripts::Cat {

/// Puts a new pet straight into the player's paws, with a little glitter. Stands on the player.
class PetOnHands final : public Component, public IPetHands {
public:
    /// What the paws hold is put away first.
    bool SetPetOnHands(Ref<Pet> pet) override;

    // Set in the scene.
    Ref<TakeItemAbility> takeItemAbility;
    Ref<Entity> spawnOnHandsVfx;  // template; may be absent
    float secondsDelayToVfx = 0.15f;
    float delayForSounds = 0.05f;
    float distanceFromItemPosition = 0.5f;  // before the paws
    Ref<Entity> existAfterSpawnPoint;       // the pet comes there first; may be absent
    FIELDS(takeItemAbility, spawnOnHandsVfx, secondsDelayToVfx, delayForSounds, distanceFromItemPosition,
           existAfterSpawnPoint)
    void Check(ContentCheck& check) const override { check.Needs(takeItemAbility, "takeItemAbility"); }

private:
    Routine SpawnVfx();
    RoutineHandle glitter;
};

}  // namespace Game::Scripts::Cat
