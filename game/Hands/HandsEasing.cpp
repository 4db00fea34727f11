// The part of TakeItemAbility that runs every frame: it moves the paws softly towards the grips of the held item.
#include <algorithm>
#include <cmath>

#include "engine/physics/Physics.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Hands/TakeItemAbility.h"
#include "game/Hands/ThrowRule.h"

Vec3 TakeItemAbility::VelocityToAim(const Item& item) const {
    const Entity& eye = cam ? *cam : GetEntity();
    static const uint32_t SEEN = ~Layers::Mask({"PlayerBarrier"});
    std::array<CastHit, 16> hits;
    const int count = Physics::RayCast(eye.Position(), eye.Forward(), Physics::ANY_DISTANCE, hits, SEEN);
    for (int i = 0; i < count; ++i)
        if (!(hits[size_t(i)].entity == EntityRef()) && !hits[size_t(i)].entity->IsBelow(GetEntity()))
            return ThrowRule::Velocity(hits[size_t(i)].point - item.GetEntity().Position(), maxThrowSpeed);
    return ThrowRule::Fallback(GetEntity().Forward());
}

void TakeItemAbility::ResetIKWeights() {
    anim->ResetIKWeights();
    targetRightHandPos.reset(), targetLeftHandPos.reset(), targetRightElbowPos.reset(), targetLeftElbowPos.reset();
    targetRightHandRot.reset(), targetLeftHandRot.reset();
    animController->ResetHands();
}

void TakeItemAbility::FinishAnimation() {
    StopAnimations();
    ResetIKWeights();
    for (const Ref<Entity>& target : {rightHandIK, leftHandIK})
        if (target && targetsParent) target->SetParent(targetsParent);
    Animating = false;
}

void TakeItemAbility::OnFrame() {
    NoticeLosses();
    if (wasAnimating && !Animating) Events<GameEvents>::Invoke(GameEvents::OnInteract);
    wasAnimating = Animating;
    const bool puts = put.IsReleased(), throws = toss.IsReleased();
    if (puts)
        Put();
    else if (throws)
        Throw(ThrowSpeed, true);
    if (!Animating) EaseHands();
    FaceTarget();
    ReachTarget();
}

void TakeItemAbility::FaceTarget() {
    constexpr float FURTHEST = 0.35f;  // sine of 20 degrees
    float beside = 0;
    if (!Animating) appliedTo = nullptr;
    if (appliedTo && cam) beside = Normalized(cam->PointToLocal(appliedTo->GetEntity().Position())).x;
    Entity& paws = animController->GetEntity();
    const Quat turn = FromAxis(UP, glm::degrees(std::asin(std::clamp(beside, -FURTHEST, FURTHEST))));
    if (DegreesBetween(paws.LocalRotation(), turn) > 0.01f)
        paws.SetLocalRotation(BlendTurn(paws.LocalRotation(), turn, Clamp01(10 * Time::Delta())));
}

std::optional<Vec3> TakeItemAbility::SeenPlace(const Ref<Component>& thing) const {
    constexpr float FAR = 3.5f, BESIDE = 0.3f;  // metres; the player need not look exactly at a thing to mean it
    std::array<CastHit, 16> hits;
    if (!thing || !cam) return {};
    const Vec3 eyes = cam->Position(), ahead = cam->Forward();
    const auto find = [&](int count) -> std::optional<Vec3> {
        for (const CastHit& hit : std::span(hits).first(size_t(count)))
            if (hit.entity == thing->EntityRef() || hit.entity->IsBelow(thing->GetEntity()))
                return hit.collider->ClosestPoint(eyes + ahead * hit.distance);
        return {};
    };
    const std::optional<Vec3> exactly = find(Physics::RayCast(eyes, ahead, FAR, hits));
    return exactly ? exactly : find(Physics::SphereCast(eyes, BESIDE, ahead, FAR, hits));
}

Vec3 TakeItemAbility::WayFrom(Vec3 end, Vec3 place) const {
    const Entity& paws = anim->bipedIK->GetEntity();
    Vec3 way = paws.DirectionToLocal(place - end);
    way.z = std::max(way.z, -anim->bipedIK->right.shift.z);
    return way;
}

void TakeItemAbility::ReachTarget() {
    // Metres. First the working end meets the very place, then the clip moves it freely that far around.
    const float stroke = reachRate < 60 ? 0 : 0.03f;
    constexpr float FURTHEST = 0.75f;  // metres; further on, the end of the arm would come into view
    if (!anim->bipedIK) return;
    if (!Animating) touched = nullptr, pushed.reset();
    const std::optional<Vec3> place = pushed                   ? pushed
                                      : touched && currentItem ? touched->TouchedPlace(currentItem)
                                                               : std::nullopt;
    Vec3& shift = anim->bipedIK->right.shift;
    Vec3 wanted(0);
    if (place) {
        const float beforePaw = currentItem ? 0.14f : 0.07f;  // metres, to the toes or to what they hold
        const Vec3 end = pushed ? rightHandTransform->Position() + cam->Forward() * beforePaw
                                : currentItem->GetEntity().PointToWorld(currentItem->workingEnd);
        wanted = shift + WayFrom(end, MoveTowards(*place, end, stroke));
    }
    // Softly at first, but then the paw must not lag behind: the clips turn it quickly, and a jar would leave the
    // mouth.
    reachRate = place ? reachRate + 120 * Time::Delta() : 12;
    shift = MoveTowards(Vec3(0), Blend(shift, wanted, reachRate * Time::Delta()), FURTHEST);
    if (!place && glm::length(shift) < 0.001f) shift = Vec3(0);
}

void TakeItemAbility::EaseHands() {
    const float share = Clamp01(10 * Time::Delta());
    anim->fingersLayerWeight = currentItem ? 1.0f : 0.0f;
    const auto reach = [&](const Ref<Entity>& target, const std::optional<Vec3>& position,
                           const std::optional<Quat>& rotation, float& positionWeight, float& rotationWeight) {
        if (target && position) target->SetLocalPosition(Blend(target->LocalPosition(), *position, share));
        if (target && rotation) target->SetLocalRotation(BlendTurn(target->LocalRotation(), *rotation, share));
        positionWeight = Blend(positionWeight, position ? 1.0f : 0.0f, share);
        rotationWeight = Blend(rotationWeight, rotation ? 1.0f : 0.0f, share);
    };
    reach(rightHandIK, targetRightHandPos, targetRightHandRot, anim->rightHandPosWeight, anim->rightHandRotWeight);
    reach(leftHandIK, targetLeftHandPos, targetLeftHandRot, anim->leftHandPosWeight, anim->leftHandRotWeight);
    if (rightElbowIK && targetRightElbowPos)
        rightElbowIK->SetLocalPosition(Blend(rightElbowIK->LocalPosition(), *targetRightElbowPos, share));
    if (leftElbowIK && targetLeftElbowPos)
        leftElbowIK->SetLocalPosition(Blend(leftElbowIK->LocalPosition(), *targetLeftElbowPos, share));
    anim->rightElbowWeight = Blend(anim->rightElbowWeight, 1.0f, share);
    anim->leftElbowWeight = Blend(anim->leftElbowWeight, 0.0f, share);
}
