#pragma once
// What interrupts a pet's walk: no way on, and a closed door.

#include "game/Pets/PetAI.h"

/// Fades the pet out and brings it back at its own place, when it is stuck or there is no way.
class PetTeleportBehaviour final : public PetBehaviour {
public:
    bool IsValid(PetBehaviourCondition& blackboard) override { return blackboard.teleporting(); }
    void Enter() override;
    void Exit() override;
    Routine Job() override;

    Vec3 vfxOffset{0};
    bool CanSearchPathToPoi = true;
    FIELDS(vfxOffset, CanSearchPathToPoi)

private:
    void ShowPuff() const;
};

/// Sits before a closed door until somebody opens it.
class WaitDoorBehaviour final : public PetBehaviour {
public:
    int priority() const override { return 11; }
    bool IsValid(PetBehaviourCondition& blackboard) override;
    void Enter() override;
    void Exit() override;
    Routine Job() override;
    /// Gives the place before the door back and forgets the way there.
    void CorrectFinishOnTeleport();

private:
    static constexpr float PATIENCE = 4;  // seconds
    void StartWaiting(PetBehaviourCondition& blackboard);
    void LeavePlace();
    Ref<Door> door;
    Ref<Entity> wp;
    Ref<PointOfInterest> myPoi;
    float waitTimer = 0;
};
