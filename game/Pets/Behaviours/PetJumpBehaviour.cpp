#include "game/Pets/Behaviours/PetJumpBehaviour.h"

#include <cmath>

#include "game/Pets/Character.h"
#include "game/Pets/PetAI.h"
#include "game/Sound/SoundManager.h"

REGISTER(PetJumpBehaviour, PetBehaviour)

static constexpr float FARTHEST_PAST = 2.5f;  // metres; the longest leap past a pet that sits in between
static constexpr float PATIENCE = 5;          // seconds that it waits for a taken place

bool PetJumpBehaviour::IsTaken(Vec3 place) const {
    if (PointOfInterest::LevelOf(place) == 0) return false;  // on the floor the pets make way for each other
    constexpr float beside = 0.25f;
    for (const Ref<Character>& other : CharactersManager::Instance()->AllItems()) {
        if (!other || other->EntityRef() == pet->EntityRef()) continue;
        if (glm::distance(other->GetEntity().Position(), place) < beside) return true;
        const Ref<PetAI> mind = other->Get<PetAI>();
        const PetJumpBehaviour* leap = mind ? dynamic_cast<PetJumpBehaviour*>(mind->CurrentBehaviour().Get()) : nullptr;
        if (leap && leap->running && glm::distance(leap->landing, place) < beside) return true;
    }
    return false;
}

void PetJumpBehaviour::LeapPastOthers(PetBehaviourCondition& blackboard) const {
    std::vector<Vec3>& path = blackboard.path;
    while (path.size() > 1 && path.front() == blackboard.targetPoint && IsTaken(path.front())) {
        const Vec3 leap = path[1] - blackboard.prevTargetPoint;
        if (glm::length(leap) > FARTHEST_PAST || std::abs(leap.y) <= heightThreshold || (leap.y > 0) != jumpUp) return;
        path.erase(path.begin());
        blackboard.targetPoint = path.front();
    }
}

bool PetJumpBehaviour::IsValid(PetBehaviourCondition& blackboard) {
    if (running) return true;
    if (blackboard.path.empty()) return false;  // the pet was called off, so `targetPoint` is out of date
    Vec3 leg = blackboard.targetPoint - blackboard.prevTargetPoint;
    const float length = glm::length(leg);
    if (length < 0.001f || length > 3 || std::abs(leg.y) <= heightThreshold || (leg.y > 0) != jumpUp) return false;
    // The pet must stand where the leg begins, not half a room away.
    if (glm::length(AlongGround(blackboard.prevTargetPoint - Body().Position())) > 0.45f) return false;
    LeapPastOthers(blackboard);
    leg = blackboard.targetPoint - blackboard.prevTargetPoint;
    const Vec3 dir = Normalized(AlongGround(leg));
    // Stairs are steep, too, but the pet can walk there.
    if (log && dir == Vec3(0)) Log::Error(this, "dir.magnitude < 0.001f");
    if (dir == Vec3(0) || CanWalkStraight(blackboard.prevTargetPoint, blackboard.targetPoint)) return false;
    if (glm::dot(dir, Body().Forward()) < 0.7f) {
        blackboard.targetRotation = dir;
        blackboard.rotateThreshold = 0.9f;
        return false;
    }
    if (IsTaken(blackboard.targetPoint) && waited < PATIENCE) {
        waited += Time::Delta();
        blackboard.idleTimer = 0.2f;  // a short rest, in which the pet stands and waits
        return false;
    }
    return std::abs(leg.y) >= 0.05f * glm::length(AlongGround(leg));
}

float PetJumpBehaviour::Stretch(float wanted, float whole, float flight) {
    // A clip that does not move in the air would stretch without end.
    return std::abs(flight) < 1e-4f ? 1 : (wanted - std::abs(whole - flight)) / std::abs(flight);
}

void PetJumpBehaviour::Enter() {
    PetBehaviour::Enter();
    isJumping = adjustPos = true;
    flying = false;
    waited = 0;
    const Vec3 leg = condition->targetPoint - condition->prevTargetPoint;
    targetPos = condition->prevTargetPoint;
    landing = condition->targetPoint;
    targetRot = LookRotation(AlongGround(leg));
    scaleY = scaleXZ = 1;
    const Ref<Animation> jump = anim ? anim->GetAnimation(skeletonType) : nullptr;
    if (!jump || !jump->clip) {
        isJumping = false;  // without a clip the pet is put there at once
        Body().SetPosition(landing);
        return;
    }
    const AnimationClip& clip = *jump->clip;
    const float size = controller->anim->bodyScale;
    const Vec3 whole = (clip.RootAt(clip.length) - clip.RootAt(0)) * size;
    const Vec3 flight = (clip.RootAt(clip.length * jumpTouchTime) - clip.RootAt(clip.length * jumpStartTime)) * size;
    scaleY = Stretch(std::abs(leg.y), whole.y, flight.y);
    scaleXZ = Stretch(glm::length(AlongGround(leg)), whole.z, flight.z);
    // The clip's flight is always equally short, so a longer leap plays it more slowly.
    flightSpeed = (jumpTouchTime - jumpStartTime) * clip.length / (0.2f + 0.12f * glm::length(leg));
    pet->SetEnabled(false);
    controller->Play(jump);
    SoundManager::Instance()->PlaySound(AudioClipID::cat_jump, false, pet->EntityRef());
}

void PetJumpBehaviour::Exit() {
    if (pet) pet->SetEnabled(true);
    isJumping = adjustPos = flying = false;
    PetBehaviour::Exit();
}

Routine PetJumpBehaviour::Job() {
    float longest = 3;  // seconds; ends the leap even if the clip has no event for its end
    while (isJumping && (longest -= Time::Delta()) > 0) {
        if (adjustPos && !anotherMode) {
            Body().SetPosition(Blend(Body().Position(), targetPos, 5 * Time::Delta()));
            Body().SetRotation(BlendTurnSpherical(Body().Rotation(), targetRot, 3 * Time::Delta()));
        }
        co_await NextFrame();
    }
    if (glm::distance(Body().Position(), landing) < 1) Body().SetPosition(landing);
    if (condition->poi && condition->targetPoint != landing) {
        // During the leap a wish has called the pet elsewhere. That way begins where the leap began, so find it anew.
        condition->RecalculatePath(ai->agentName);
        running = false;
        co_return;
    }
    std::vector<Vec3>& path = condition->path;
    const Vec3 reached = condition->targetPoint;
    if (!path.empty()) path.erase(path.begin());
    if (path.empty())
        condition->Arrive(reached);
    else
        condition->SetTargetPoints(reached, path.front());
    running = false;
}

void PetJumpBehaviour::FollowCurves() {
    constexpr float fastest = 2;  // metres a second
    const float share = controller->animationNormalizedTime();
    const float across = curveXZ.At(share);
    const Vec3 goal = targetPos + (landing - targetPos) * Vec3(across, curveY.At(share), across);
    const Vec3 step = MoveTowards(Body().Position(), goal, fastest * Time::Delta()) - Body().Position();
    if (pet->Enabled())
        pet->Move(step);
    else
        Body().SetPosition(Body().Position() + step);
    Body().SetRotation(BlendTurnSpherical(Body().Rotation(), targetRot, 3 * Time::Delta()));
    if (share <= 0.95f) return;
    pet->SetEnabled(true);
    isJumping = false;
}

void PetJumpBehaviour::OnAnimatorMoveCallback() {
    if (anotherMode && isJumping) return FollowCurves();
    if (!isJumping || adjustPos) return;
    const Vec3 delta = controller->Root().delta;
    Body().SetPosition(Body().Position() + Vec3(delta.x * scaleXZ, delta.y * scaleY, delta.z * scaleXZ));
    if (!flying) Body().SetPosition(Blend(Body().Position(), landing, 8 * Time::Delta()));
}

void PetJumpBehaviour::OnAnimationEvent(const std::string& event) {
    if (!isJumping || anotherMode) return;
    if (event == "JumpStart") {
        Body().SetPlace(targetPos, targetRot);
        adjustPos = false;
        flying = true;
        controller->SetSpeed(flightSpeed);
    } else if (event == "JumpTouch") {
        scaleY = scaleXZ = 1;
        flying = false;
        controller->SetSpeed(1);
    } else if (event == "JumpFinish") {
        pet->SetEnabled(true);  // the pet can be picked up and bumped into again
    } else if (event == "JumpEnd") {
        SoundManager::Instance()->PlaySound(AudioClipID::groundfall, false, pet->EntityRef());
        isJumping = false;
    }
}
