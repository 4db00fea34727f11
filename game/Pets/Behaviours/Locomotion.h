#pragma once
// A pet's free walk: it chooses a point, walks there, turns and jumps on the way, rests and chooses again. Wishes and
// interruptions only set another goal; these behaviours then walk there.

#include "engine/physics/Physics.h"
#include "game/Pets/Behaviours/Berth.h"
#include "game/Pets/Character.h"
#include "game/Pets/PetAI.h"

/// The layer of the pets' animator that lets them lean into curves. Its weight follows how sharply the pet turns.
inline constexpr int LEAN_LAYER = 1;

class Pet;

/// Picks where to go next; walking starts in the same frame.
class ChoosePointBehavior final : public PetBehaviour {
public:
    bool IsValid(PetBehaviourCondition& blackboard) override;
    void SetCondition(const std::shared_ptr<PetBehaviourCondition>& newCondition) override;
    void Enter() override { running = false; }

    std::vector<int> allowedLevels;  // empty: all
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
    /// Sets the clips for walking and returns the former ones.
    Ref<AnimationsContainer> SetGait(Ref<AnimationsContainer> gait);

    Ref<AnimationsContainer> standAnim, runAnim;
    std::vector<Ref<AnimationsContainer>> alternativeMoves;  // other gaits that the pet uses now and then, for fun
    float _minDistToAchivePathPoint = 0.2f;
    float _movementMultiplayer = 1.2f;
    float _multiplayerTurnAnimParam = 1;  // how strongly the clips show a turn
    bool runWhenWishIsActive = false;     // the pet runs to points that a wish uses
    float _runSpeedMultiplier = 1.5f;
    float _slowdownDistance = 1;
    float _accelerationSmoothness = 0.1f, _decelerationSmoothness = 0.5f;
    float rotateThreshold = -0.1f;  // dot product of facing and way; below it the pet first turns on the spot
    float berth = 0;                // metres that a creature too big to brush past keeps from the player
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

    std::vector<Ref<Entity>> nearest;  // characters, the player and items that the pet must walk round
    Ref<AnimationsContainer> currentMoveAnim;
    Vec3 sidestep{0};  // metres a second
    // The gait's own speed of playing; a factor below 1 while another character walks right ahead.
    float gaitSpeed = 1, pace = 1;
    float leftSteering = 0, rightSteering = 0, speed = 0, turn = 0, targetSpeed = 0, targetTurn = 0, gravity = 0;
    float cornerTime = 0;  // seconds that the pet has been close to the next corner without getting round it
    // Seconds without progress; any progress resets the first, the second only shrinks.
    float stuckTimer = 0, stuckTimer2 = 0;
    bool moving = false, isRunMovement = false;
};

class PetRotateBehaviour final : public PetBehaviour {
public:
    bool IsValid(PetBehaviourCondition& blackboard) override;
    void Enter() override;
    void OnAnimatorMoveCallback() override;
    void DrawDebug(DebugPen& pen) const override;

    Ref<AnimationsContainer> anim2;  // turns right; `anim` turns left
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

/// Plays a pose. It is never chosen by itself, only by `PetAI::SetBehaviour`.
class PetStandBehaviour final : public PetBehaviour {
public:
    void Enter() override;
};

/// The last resort, which is always possible: the pet stands about, and falls if there is no ground.
class DoNothingBehaviour : public PetBehaviour {
public:
    bool IsValid(PetBehaviourCondition&) override { return true; }
    void Enter() override;
    Routine Job() override;
    void OnAnimatorMoveCallback() override;

private:
    float gravity = 0;
};
