#pragma once
#include "game/Pets/PetAI.h"

/// How a creature runs wildly: in wide curves round the furniture, and over pets in its way. The behaviour that owns it
/// asks in every frame what comes next, plays leaps itself, and lets it turn the body after each step of the animator.
class Chase {
public:
    enum class Next { Stand, Run, Leap };

    /// Knows the others from now on.
    void Start(Ref<PetAI> who);
    /// A way to there. False when there is none: then it stands.
    bool RunTo(Vec3 goal);
    void StandStill();
    /// Chooses goals by itself, a new one every few seconds, before closed doors and near the last one.
    Next RunAbout(bool isKitten);
    /// Goes on along its way, also while that is renewed in every frame.
    Next GoOn(bool mayLeap = true);
    /// The leap is over: it starts to run anew.
    void Landed() { playing = nullptr; }
    /// Leans into its curves and turns the body, after its clip has moved it.
    void Turn();
    /// Upright again. As often as you like.
    void End();
    Vec3 Point() const { return point; }

    // Set by its owner.
    std::string agent;  // of navigation; empty: a pet
    SkeletonType skeletonType = SkeletonType::Default;
    PointOfInterest::Filter isGoal;  // where it may run to by itself
    Ref<AnimationsContainer> runAnim, jumpAnim, turnLeftAnim, turnRightAnim;
    float goalSeconds = 4;

private:
    Next Aim(bool mayLeap);
    bool IsSomebodyAhead() const;
    size_t NextPoint() const;
    bool IsBeforeClosedDoor() const;
    void Play(const Ref<AnimationsContainer>& movement);
    Entity& Body() const { return runner->GetEntity(); }

    Ref<PetAI> runner;
    std::vector<Ref<Entity>> others;
    std::vector<Vec3> path;
    size_t next = 0;
    Vec3 point{0};
    Ref<AnimationsContainer> playing;
    float turn = 0, timer = 0;
};
