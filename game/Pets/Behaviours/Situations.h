#pragma once
// What interrupts a pet's walk: a way that cannot be walked on, or a closed door.

#include "game/Pets/PetAI.h"

/// When the pet is stuck or there is no way to its goal, it fades out and comes back at its home.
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

/// The pet sits before a closed door until somebody opens it.
class WaitDoorBehaviour final : public PetBehaviour {
public:
    int priority() const override { return 11; }
    bool IsValid(PetBehaviourCondition& blackboard) override;
    void Enter() override;
    void Exit() override;
    Routine Job() override;
    /// Frees the place before the door and forgets the way there.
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
