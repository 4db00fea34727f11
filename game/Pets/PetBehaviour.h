#pragma once
// One thing that a pet can do. Each frame the pet runs the most important one that is possible.

#include "engine/physics/CharacterBody.h"
#include "game/Pets/AnimatorController.h"
#include "game/Pets/PetBehaviourCondition.h"
#include "game/States/BehaviourMachine.h"

class PetBehaviour : public BehaviourState {
public:
    virtual int priority() const { return _priority; }
    /// Binds it to the pet that will run it.
    virtual void Init(Ref<PetAI> newAi);
    using BehaviourState::Init;
    virtual bool IsValid(PetBehaviourCondition&) { return false; }
    /// Called before every frame in which the behaviour runs.
    virtual void SetCondition(const std::shared_ptr<PetBehaviourCondition>& newCondition) { condition = newCondition; }
    virtual void OnAnimationEvent(const std::string& /*event*/) {}
    /// Called at every step of the animator, unless the pet is carried. Moves the body by `controller->Root()`.
    virtual void OnAnimatorMoveCallback() {}
    void OnDestroyed() override;
    /// Draws what the behaviour is about to do, in the debug view.
    virtual void DrawDebug(DebugPen&) const {}

    bool InUse = true;
    Ref<AnimationsContainer> anim;
    int _priority = 0;
    bool log = false;  // logs how the pet walks
    FIELDS(InUse, anim, _priority, log)

protected:
    // ---- ways to move, for jobs ----
    /// Steers towards the point until the pet stands there, or can get no nearer.
    Routine GoToPoint(Vec3 point, Ref<Entity> bone = nullptr);
    Routine FollowPath(Vec3 point, Callback<> onFinish, Ref<Entity> bone = nullptr);
    Routine Look(Vec3 direction);
    void Steer(Vec3 direction, float share);
    /// Whether both points lie on the floor or the stairs, with nothing but floor between them.
    bool CanWalkStraight(Vec3 from, Vec3 to) const;
    Entity& Body() const { return pet->GetEntity(); }

    Ref<CharacterBody> pet;
    Ref<AnimatorController> controller;
    Ref<PetAI> ai;
    SkeletonType skeletonType = SkeletonType::Default;
    std::shared_ptr<PetBehaviourCondition> condition;
};
