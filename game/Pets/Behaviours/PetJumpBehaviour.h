#pragma once
#include "engine/tween/Curve.h"
#include "game/Pets/PetBehaviour.h"

/// Covers a steep leg of the way, up or down, in one leap. The clip's flight is stretched to the length of the leg.
class PetJumpBehaviour final : public PetBehaviour {
public:
    bool IsValid(PetBehaviourCondition& blackboard) override;
    void Enter() override;
    void Exit() override;
    Routine Job() override;
    void OnAnimatorMoveCallback() override;
    void OnAnimationEvent(const std::string& event) override;

    bool jumpUp = true;
    float jumpStartTime = 0.38f, jumpTouchTime = 0.45f;  // take-off and touch-down, as shares of the clip's length
    float heightThreshold = 0.3f;                        // metres; lower steps are no leap
    bool anotherMode = false;                            // the leap follows these curves instead of the clip's own way
    // The share of the leap that is done at each share of the clip.
    Curve curveY{{{0.38f, 0}, {0.6f, 1}}}, curveXZ{{{0.38f, 0}, {0.6f, 1}}};
    FIELDS(jumpUp, jumpStartTime, jumpTouchTime, heightThreshold, anotherMode, curveY, curveXZ)

private:
    /// If the landing place is taken, removes it from the way, so that the pet leaps straight to the next one.
    void LeapPastOthers(PetBehaviourCondition& blackboard) const;
    /// Whether another character sits on that place above the floor, or is about to land there.
    bool IsTaken(Vec3 place) const;
    /// The factor by which the clip's way between take-off and touch-down must grow so that the whole clip covers
    /// `wanted`.
    static float Stretch(float wanted, float whole, float flight);
    float waited = 0;  // seconds that the pet has waited for its landing place to get free
    void FollowCurves();
    bool isJumping = false, adjustPos = false, flying = false;
    Vec3 targetPos{0}, landing{0};
    Quat targetRot = NO_TURN;
    float scaleY = 1, scaleXZ = 1, flightSpeed = 1;
};
