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
    /// Pins it to where it is now, at the animator's next step.
    void SetPos() { setPos = GetEntity().Position(); }
    /// Moves it at the animator's next step, so that no step comes on top.
    void Warp(Vec3 position) { warpPoint = position; }
    void OnAnimationEvent(std::string event);

    void OnCreated() override;
    void OnFrame() override;

    Ref<CharacterBody> characterController;
    Ref<AnimatorController> animatorController;
    Ref<BehaviourMachine> behaviourMachine;
    Ref<Item> petItem;  // by it the player carries the pet
    FIELDS(characterController, animatorController, behaviourMachine, petItem)

private:
    void AnimatorMoved();
    Ref<PetBehaviour> currentBehaviour;
    std::optional<Vec3> setPos, warpPoint;
};
