#pragma once
#include "engine/tween/Curve.h"
#include "game/Pets/PetBehaviour.h"

/// Takes the steep legs of a way, up or down, in one leap: the clip's flight is stretched over the leg.
class PetJumpBehaviour final : public PetBehaviour {
public:
    bool IsValid(PetBehaviourCondition& blackboard) override;
    void Enter() override;
    void Exit() override;
    Routine Job() override;
    void OnAnimatorMoveCallback() override;
    void OnAnimationEvent(const std::string& event) override;

    bool jumpUp = true;
    float jumpStartTime = 0.38f, jumpTouchTime = 0.45f;  // of the clip's length: take-off and touch-down
    float heightThreshold = 0.3f;                        // smallest leap
    bool anotherMode = false;                            // along these curves, whatever way the clip makes
    // Share of the leap at a share of the clip.
    Curve curveY{{{0.38f, 0}, {0.6f, 1}}}, curveXZ{{{0.38f, 0}, {0.6f, 1}}};
    FIELDS(jumpUp, jumpStartTime, jumpTouchTime, heightThreshold, anotherMode, curveY, curveXZ)

private:
    /// Where a friend sits on the way it leaps past, to the next place.
    void LeapPastOthers(PetBehaviourCondition& blackboard) const;
    /// High up somebody sits there, or is about to land.
    bool IsTaken(Vec3 place) const;
    /// How much the clip's own way between take-off and touch-down must grow to cover `wanted`.
    static float Stretch(float wanted, float whole, float flight);
    float waited = 0;  // for a place that somebody is about to leave
    void FollowCurves();
    bool isJumping = false, adjustPos = false, flying = false;
    Vec3 targetPos{0}, landing{0};
    Quat targetRot = NO_TURN;
    float scaleY = 1, scaleXZ = 1, flightSpeed = 1;
};
