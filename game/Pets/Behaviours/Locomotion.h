#pragma once
// A pet's free walk: choose a point, walk there, turn and jump on the way, rest, choose again. Wishes and
// situations use the same legs: they only say where to.

#include "engine/physics/Physics.h"
#include "game/Pets/Behaviours/Berth.h"
#include "game/Pets/Character.h"
#include "game/Pets/PetAI.h"

/// Of the pets' animator: as strong as the pet turns.
inline constexpr int LEAN_LAYER = 1;

class Pet;

/// Picks where to go next; walking starts in the same frame.
class ChoosePointBehavior final : public PetBehaviour {
public:
    bool IsValid(PetBehaviourCondition& blackboard) override;
    void SetCondition(const std::shared_ptr<PetBehaviourCondition>& newCondition) override;
    void Enter() override { running = false; }

    std::vector<int> allowedLevels;  // none: any
    FIELDS(allowedLevels)
};

class PetMoveBehaviour final : public PetBehaviour, public ITriggerListener {
public:
    bool IsValid(PetBehaviourCondition& blackboard) override;
    void Enter() override;
    void Exit() override;
    Routine Job() override;
    void OnAnimatorMoveCallback() override;
    void OnEnabled() override;
    void OnTriggerEnter(Collider& other) override;
    /// Walks like that from now on; the answer is how it walked before.
    Ref<AnimationsContainer> SetGait(Ref<AnimationsContainer> gait);

    Ref<AnimationsContainer> standAnim, runAnim;
    std::vector<Ref<AnimationsContainer>> alternativeMoves;  // now and then, for fun
    float _minDistToAchivePathPoint = 0.2f;
    float _movementMultiplayer = 1.2f;
    float _multiplayerTurnAnimParam = 1;  // how much of a turn the clips show
    bool runWhenWishIsActive = false;     // to points that a wish uses
    float _runSpeedMultiplier = 1.5f;
    float _slowdownDistance = 1;
    float _accelerationSmoothness = 0.1f, _decelerationSmoothness = 0.5f;
    float rotateThreshold = -0.1f;  // facing below which it turns on the spot first
    float berth = 0;                // metres from the player, of whoever is too big to brush past
    FIELDS(standAnim, runAnim, alternativeMoves, _minDistToAchivePathPoint, _movementMultiplayer,
           _multiplayerTurnAnimParam, runWhenWishIsActive, _runSpeedMultiplier, _slowdownDistance,
           _accelerationSmoothness, _decelerationSmoothness, rotateThreshold, berth)

private:
    bool CanWalk(PetBehaviourCondition& blackboard);
    bool Arrive();
    bool IsRound(Vec3 next) const;
    Berth BerthOfPlayer() const;
    void AvoidOthers();
    void KeepPace();
    void SetOut(Vec3 dir, float distance, bool isLast);
    void ShowMoving();
    void WatchProgress(Vec3 wanted, Vec3 before);
    Routine VaryGait();
    void PlayMove(const Ref<AnimationsContainer>& move);

    std::vector<Ref<Entity>> nearest;  // other characters, the player, things that lie about
    Ref<AnimationsContainer> currentMoveAnim;
    Vec3 sidestep{0};               // metres a second
    float gaitSpeed = 1, pace = 1;  // of the clip as it is made; slower behind somebody
    float leftSteering = 0, rightSteering = 0, speed = 0, turn = 0, targetSpeed = 0, targetTurn = 0, gravity = 0;
    float cornerTime = 0;                   // close to the next corner, but not round it
    float stuckTimer = 0, stuckTimer2 = 0;  // without progress: reset at once, and slowly forgotten
    bool moving = false, isRunMovement = false;
};

class PetRotateBehaviour final : public PetBehaviour {
public:
    bool IsValid(PetBehaviourCondition& blackboard) override;
    void Enter() override;
    void OnAnimatorMoveCallback() override;
    void DrawDebug(DebugPen& pen) const override;

    Ref<AnimationsContainer> anim2;  // to the right; `anim` to the left
    bool useRootMotion = true;
    FIELDS(anim2, useRootMotion)

private:
    float turningSide = 1;
};

class PetIdleBehaviour : public PetBehaviour {
public:
    bool IsValid(PetBehaviourCondition& blackboard) override {
        return blackboard.idleTimer > 0 && blackboard.path.empty();
    }
    void Enter() override;
    Routine Job() override;

private:
    Quat targetRot = NO_TURN;
};

/// Plays a pose when somebody sets it; never chosen.
class PetStandBehaviour final : public PetBehaviour {
public:
    void Enter() override;
};

/// Always possible: the pet stands about and falls if it must.
class DoNothingBehaviour : public PetBehaviour {
public:
    bool IsValid(PetBehaviourCondition&) override { return true; }
    void Enter() override;
    Routine Job() override;
    void OnAnimatorMoveCallback() override;

private:
    float gravity = 0;
};
