#pragma once
#include "game/Catnap/CatnapAI.h"

class CarryingCat;

/// The pet's side of the ride: it sits on the creature's back until it is put down, and hops off to one side.
class RideOnCatnap final : public PetBehaviour {
public:
    int priority() const override { return 20; }  // above that of its wish
    bool IsValid(PetBehaviourCondition&) override { return !isOver; }
    void PutOnCatnap(Ref<Entity> place, Ref<AnimationsContainer> pose, Ref<CarryingCat> carrier);
    void Dismount() { isActive = false; }
    void TeleportVfx();
    void Enter() override;
    Routine Job() override;
    void Exit() override;
    void OnDisabled() override;

    Event<> Dismounted;

private:
    Ref<AnimationsContainer> ridingPose;
    Ref<CarryingCat> carryingCat;
    bool isActive = true, isOver = false;
};

/// The ride of a pet on the creature, a few seconds long.
class CarryingCat final : public Component {
public:
    void Activate(Ref<Item> item, Ref<IItemHolder> holder);
    bool IsCarryingActive() const { return isCarryingActive; }
    bool IsTimerFinished() const { return isTimerFinished; }
    /// True until the creature has reacted to the pet on its back.
    bool Starting() const { return isStarting; }
    void FinishStart() { isStarting = false; }
    void Dismount();
    /// The time of the ride stands still while the player does something with the creature.
    void SetPauseTimer(bool paused) { isTimerPaused = paused; }
    void PlayTeleportToCat();

    void OnFrame() override;
    void OnDisabled() override;

    // Set in the template.
    Ref<Entity> _placePoint;
    Ref<AnimationsContainer> _catOnCatnapAnimation;
    float _carryingDuration = 5;  // seconds
    FIELDS(_placePoint, _catOnCatnapAnimation, _carryingDuration)
    void Check(ContentCheck& check) const override { check.Needs(_placePoint, "_placePoint"); }

private:
    void OnDismounted();
    Ref<RideOnCatnap> rider;
    float remainingTime = 0;
    bool isCarryingActive = false, isTimerFinished = false, isTimerPaused = false, isStarting = false;
};
