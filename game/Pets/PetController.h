#pragma once
#include "game/Items/Item.h"
#include "game/Pets/PetBehaviour.h"
#include "game/Player/Controllable.h"

/// Runs the pet's present behaviour on its body.
class PetController final : public Controllable {
public:
    void SetAxis(const std::string&, float) override {}
    void SetState(const std::string&, bool) override {}
    void SetBehaviour(Ref<PetBehaviour> behaviour);
    /// At the animator's next step, puts the pet back to where it is now.
    void SetPos() { setPos = GetEntity().Position(); }
    /// Moves the pet to that place at the animator's next step, in place of the step itself.
    void Warp(Vec3 position) { warpPoint = position; }
    void OnAnimationEvent(std::string event);

    void OnCreated() override;
    void OnFrame() override;

    Ref<CharacterBody> characterController;
    Ref<AnimatorController> animatorController;
    Ref<BehaviourMachine> behaviourMachine;
    Ref<Item> petItem;  // the pet as something that the player can carry
    FIELDS(characterController, animatorController, behaviourMachine, petItem)

private:
    void AnimatorMoved();
    Ref<PetBehaviour> currentBehaviour;
    std::optional<Vec3> setPos, warpPoint;
};
