#include "game/Pets/Behaviours/Locomotion.h"

#include <algorithm>

#include "game/Pets/Pet.h"

REGISTER(ChoosePointBehavior, PetBehaviour)
REGISTER(PetRotateBehaviour, PetBehaviour)
REGISTER(PetIdleBehaviour, PetBehaviour)
REGISTER(PetStandBehaviour, PetBehaviour)
REGISTER(DoNothingBehaviour, PetBehaviour)

// ---- choosing ----

bool ChoosePointBehavior::IsValid(PetBehaviourCondition& blackboard) {
    return pet && pet->IsGrounded() && blackboard.idleTimer <= 0 && !blackboard.pathIsValid;
}

void ChoosePointBehavior::SetCondition(const std::shared_ptr<PetBehaviourCondition>& newCondition) {
    PetBehaviour::SetCondition(newCondition);
    // If a wish or a device has chosen the present point, the pet keeps it and only looks for a new way.
    const bool keeps = condition->poi && condition->poiSetter && !(condition->poiSetter == Ref<PetBehaviour>(this));
    Ref<PointOfInterest> point = condition->poi;
    Ref<PetBehaviour> setter = condition->poiSetter;
    if (!keeps) {
        setter = this;
        const Ref<Pet> self = Body().Get<Pet>();
        const auto isFree = [this](const PointOfInterest& one) {
            // Points of devices may be chosen, points of wishes not.
            const bool isWished = dynamic_cast<IItemWish*>(one.behaviour.Get());
            return Contains(one.RelevantEntityes, EntityType::Cat) && one.allowRandomSelect && !isWished &&
                   one.IsVacant(nullptr) && (allowedLevels.empty() || Contains(allowedLevels, one.level));
        };
        point = PointOfInterest::GetRandom(isFree, self && self->IsKitten);
    }
    condition->SetPointOfInterest(point, setter, "ChoosePoint", false, ai->agentName);
    if (condition->path.empty()) condition->SetTeleporting(true);
}

// ---- turning on the spot ----

bool PetRotateBehaviour::IsValid(PetBehaviourCondition& blackboard) {
    const Vec3 wanted = blackboard.targetRotation.value_or(Vec3(0));
    if (glm::length(wanted) >= 0.001f && glm::dot(Normalized(wanted), Body().Forward()) < blackboard.rotateThreshold)
        return true;
    blackboard.targetRotation.reset();
    return false;
}

void PetRotateBehaviour::Enter() {
    PetBehaviour::Enter();
    turningSide = glm::dot(condition->targetRotation.value_or(Vec3(0)), Body().Right()) >= 0 ? 1.0f : -1.0f;
    const Ref<AnimationsContainer> clip = turningSide > 0 ? anim2 : anim;
    if (clip) controller->Play(clip->GetAnimation(skeletonType));
}

void PetRotateBehaviour::OnAnimatorMoveCallback() {
    // Normally the clip turns the pet. Without one, or while the last clip still fades out, the pet is turned by hand.
    const bool clipTurns = useRootMotion && controller->Root().turn != 0;
    Body().SetRotation(clipTurns ? controller->Root().rotation
                                 : FromAxis(UP, turningSide * 90 * Time::Delta()) * Body().Rotation());
}

void PetRotateBehaviour::DrawDebug(DebugPen& pen) const {
    const Vec3 here = Body().Position();
    pen.Line(here, here + Normalized(condition->targetPoint - condition->prevTargetPoint), Color(0, 1, 0));
    pen.Line(here, here + Body().Forward(), Color(0, 0, 1));
}

// ---- resting ----

void PetIdleBehaviour::Enter() {
    PetBehaviour::Enter();
    targetRot = condition->poi ? condition->poi->GetEntity().Rotation() : Body().Rotation();
    const Ref<AnimationsContainer> pose =
        condition->poi && condition->poi->idleAnimation ? condition->poi->idleAnimation : anim;
    if (pose) controller->Play(pose->GetAnimation(skeletonType));
}

Routine PetIdleBehaviour::Job() {
    for (;;) {
        Body().SetRotation(BlendTurn(Body().Rotation(), targetRot, 5 * Time::Delta()));
        co_await NextFrame();
    }
}

void PetStandBehaviour::Enter() {
    PetBehaviour::Enter();
    if (anim) controller->Play(anim->GetAnimation(skeletonType));
}

// ---- nothing ----

void DoNothingBehaviour::Enter() {
    PetBehaviour::Enter();
    if (pet) pet->SetEnabled(true);
}

Routine DoNothingBehaviour::Job() {
    co_await NextFrame();
    if (anim) controller->Play(anim->GetAnimation(skeletonType));
    constexpr float PATIENCE = 5;  // seconds
    float stranded = 0;            // seconds with a way that no other behaviour can follow
    for (;;) {
        if (condition->path.empty()) condition->pathIsValid = false;
        stranded = condition->path.empty() ? 0 : stranded + Time::Delta();
        if (stranded > PATIENCE) {
            condition->RecalculatePath(ai->agentName);
            stranded = 0;
        }
        co_await NextFrame();
    }
}

void DoNothingBehaviour::OnAnimatorMoveCallback() {
    if (!pet) return;
    gravity = pet->IsGrounded() ? 0 : gravity + 10 * Time::Delta();
    pet->Move({0, -std::max(gravity, 0.1f) * Time::Delta(), 0});
}
