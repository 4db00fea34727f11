#pragma once
#include "game/Pets/PetAI.h"

/// Steers a creature that runs wildly: in wide curves round the furniture, and in leaps over pets in its way. The
/// behaviour that owns a `Chase` asks it in every frame what comes next, plays the leaps itself, and calls `Turn` after
/// each step of the animator.
class Chase {
public:
    enum class Next { Stand, Run, Leap };

    /// Begins a chase. Pets that appear later are not leaped over.
    void Start(Ref<PetAI> who);
    /// Finds a way to the goal. False when there is none; then the creature stands still.
    bool RunTo(Vec3 goal);
    void StandStill();
    /// Runs to random goals. Chooses a new one every few seconds, and earlier when the last is near or behind a closed
    /// door.
    Next RunAbout(bool isKitten);
    /// Goes on along the way. It also works when `RunTo` is called in every frame.
    Next GoOn(bool mayLeap = true);
    /// To be called when the leap is over, so that the running clip starts again.
    void Landed() { playing = nullptr; }
    /// Turns the body and lets it lean into the curve. To be called after the clip has moved the body.
    void Turn();
    /// Ends the leaning. May be called more than once.
    void End();
    Vec3 Point() const { return point; }

    // Set by its owner.
    std::string agent;  // navigation agent; empty: that of pets
    SkeletonType skeletonType = SkeletonType::Default;
    PointOfInterest::Filter isGoal;  // which points `RunAbout` may choose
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
