#include <algorithm>
#include <cmath>

#include "game/Common/CollectionExtensions.h"
#include "game/Common/SceneObject.h"
#include "game/Pets/Behaviours/Locomotion.h"
#include "game/PointsOfInterest/HeightAreas.h"

REGISTER(PetMoveBehaviour, PetBehaviour)

static constexpr float BODY_LENGTH = 0.45f, BODY_WIDTH = 0.26f;  // metres
static constexpr float LONGEST_AT_CORNER = 0.6f;  // seconds; after that the pet goes on to the next point anyway

// ---- may it walk ----

bool PetMoveBehaviour::IsValid(PetBehaviourCondition& blackboard) {
    return blackboard.idleTimer <= 0 && CanWalk(blackboard);
}

bool PetMoveBehaviour::CanWalk(PetBehaviourCondition& blackboard) {
    if (blackboard.path.empty()) return false;
    const Vec3 leg = blackboard.targetPoint - blackboard.prevTargetPoint;
    const float ground = glm::length(AlongGround(leg));
    // A high step, which `PetJumpBehaviour` takes.
    if (ground >= 0.001f && ground < 0.3f && std::abs(leg.y) > 0.3f) return false;
    const Vec3 here = Body().Position(), point = blackboard.path.front();
    const Berth player = BerthOfPlayer();
    const float distance = glm::length(AlongGround(point - here));
    if (distance < (blackboard.path.size() > 1 ? 0.2f : 0.1f) || player.EndsWay(here, point)) return true;
    const Vec3 dir = player.DirectionTo(here, point);
    if (glm::dot(dir, Body().Forward()) >= rotateThreshold) return true;
    blackboard.targetRotation = dir;
    blackboard.rotateThreshold = 0.75f;
    return false;
}

void PetMoveBehaviour::Enter() {
    running = !condition->path.empty();
    moving = false;
    stuckTimer = stuckTimer2 = 0;
    isRunMovement = runWhenWishIsActive && condition->poi && condition->poi->isUsedByWish;
    if (!currentMoveAnim) currentMoveAnim = anim;
}

void PetMoveBehaviour::Exit() {
    PetBehaviour::Exit();
    isRunMovement = false;
    controller->anim->SetFloat("Turn", 0);
    controller->anim->SetLayerWeight(LEAN_LAYER, 0);
}

// ---- the walk ----

Routine PetMoveBehaviour::Job() {
    while (CanWalk(*condition)) {
        if (Arrive()) break;
        const Vec3 here = Body().Position(), point = condition->path.front();
        const Vec3 dir = BerthOfPlayer().DirectionTo(here, point);
        const float distance = glm::length(AlongGround(point - here));
        AvoidOthers();
        SetOut(dir, distance, condition->path.size() == 1);
        if (log) {
            Log::Info(this, Format("Path {0} {1} {2}", condition->path.size(), distance,
                                   condition->path.front().y - Body().Position().y));
            Log::Info(this,
                      Format("Steering {0} {1} {2}", leftSteering, rightSteering, glm::dot(dir, Body().Forward())));
            Log::Info(this, Format("Speed {0} {1}", targetSpeed, targetTurn));
        }
        ShowMoving();
        co_await NextFrame();
    }
    running = false;
}

/// Goes on to the next point of the way when this one is reached. True when it was the last.
bool PetMoveBehaviour::Arrive() {
    std::vector<Vec3>& path = condition->path;
    const Vec3 here = Body().Position(), point = path.front();
    const float distance = glm::length(AlongGround(point - here));
    const bool isKept = BerthOfPlayer().EndsWay(here, point);
    if (path.size() == 1 && (distance < 0.1f || isKept)) {
        condition->Arrive(point);
        return true;
    }
    cornerTime = distance < _minDistToAchivePathPoint || isKept ? cornerTime + Time::Delta() : 0;
    if (path.size() > 1 && cornerTime > 0 && (IsRound(path[1]) || cornerTime > LONGEST_AT_CORNER)) {
        cornerTime = 0;
        path.erase(path.begin());
        condition->SetTargetPoints(point, path.front());
    } else {
        condition->SetTargetPoints(condition->prevTargetPoint, point);
    }
    return false;
}

/// Whether the pet is far enough round the corner to walk straight to the next point. If it turned earlier, it would
/// walk into the corner, or along the wrong side of a railing.
bool PetMoveBehaviour::IsRound(Vec3 next) const {
    const Vec3 here = Body().Position();
    return PointOfInterest::LevelOf(next) > 0 || PointOfInterest::LevelOf(here) > 0 || CanWalkStraight(here, next);
}

Berth PetMoveBehaviour::BerthOfPlayer() const {
    const Ref<Entity> player = berth > 0 ? SceneObject::Find<Entity>("Player") : nullptr;
    return player ? Berth{player->Position(), berth} : Berth();
}

void PetMoveBehaviour::AvoidOthers() {
    leftSteering = rightSteering = 0;
    sidestep = Vec3(0);
    bool isBehindSomebody = false;
    for (size_t i = 0; i < nearest.size();) {
        const Ref<Entity> other = nearest[i];
        const Vec3 way = other ? other->Position() - Body().Position() : Vec3(0);
        const float distance = glm::length(AlongGround(way));
        if (!other || Body().IsBelow(*other) || (std::abs(way.y) <= 0.5f && distance > 1)) {
            nearest.erase(nearest.begin() + long(i));
            continue;
        }
        ++i;
        if (std::abs(way.y) > 0.5f) continue;
        const Vec3 dir = Normalized(AlongGround(way));
        const float ahead = glm::dot(dir, Body().Forward());
        float side = glm::dot(dir, Body().Right());
        if (distance < BODY_WIDTH && other->Get<Character>()) {
            // Two pets on the same line, as on the stairs, step to different sides: the one that was made first to its
            // right.
            const bool toRight = std::abs(side) > 0.05f ? side < 0 : Ref<Entity>(&Body()) < other;
            sidestep += Body().Right() * ((toRight ? 1.0f : -1.0f) * (BODY_WIDTH - distance) * 2);
        }
        isBehindSomebody |=
            ahead > 0.3f && distance < BODY_LENGTH && glm::dot(other->Forward(), Body().Forward()) > 0.3f;
        // Somebody straight ahead must be avoided like somebody beside the pet.
        if (ahead > 0.7f) side = side >= 0 ? ahead : -ahead;
        if (ahead < -0.5f) side /= 2;
        (side > 0 ? leftSteering : rightSteering) += std::abs(side) / (distance + 0.25f);
    }
    pace = Blend(pace, isBehindSomebody ? 0.5f : 1.0f, 5 * Time::Delta());
}

void PetMoveBehaviour::SetOut(Vec3 dir, float distance, bool isLast) {
    const float seconds = Time::Delta();
    targetTurn = std::clamp(2 * glm::dot(dir, Body().Right()) + 0.5f * (rightSteering - leftSteering), -1.0f, 1.0f);
    // The pet brakes before the last point, but keeps enough speed to reach it.
    float demand = isLast ? std::clamp(distance / _slowdownDistance, 0.15f, 1.0f) : 1;
    demand *= std::clamp(glm::dot(dir, Body().Forward()), -1.0f, 1.0f);
    const bool startsOff = std::abs(demand) > 0.1f && std::abs(speed) < 0.1f;
    const float smoothness = startsOff                                ? _accelerationSmoothness
                             : isLast && distance < _slowdownDistance ? _decelerationSmoothness
                                                                      : 0.5f;
    targetSpeed = std::clamp(targetSpeed + (demand - targetSpeed) * Clamp01(smoothness * seconds * 10), -1.0f, 1.0f);
    speed += (targetSpeed - speed) * Clamp01(seconds * 5);
    turn += (targetTurn - turn) * Clamp01(seconds * 10);
}

void PetMoveBehaviour::PlayMove(const Ref<AnimationsContainer>& move) {
    const Ref<Animation> animation = move ? move->GetAnimation(skeletonType) : nullptr;
    if (!animation) return;
    gaitSpeed = animation->speed;
    controller->Play(animation);
}

void PetMoveBehaviour::KeepPace() {
    if (moving) controller->SetSpeed(pace * (isRunMovement ? _runSpeedMultiplier * std::max(speed, 0.2f) : gaitSpeed));
}

void PetMoveBehaviour::ShowMoving() {
    // The clip moves the pet; `speed` only decides when the clip starts and ends.
    const bool shouldMove = speed >= 0.01f;
    if (shouldMove == moving) return;
    moving = shouldMove;
    PlayMove(!moving ? standAnim : isRunMovement && runAnim ? runAnim : currentMoveAnim);
}

void PetMoveBehaviour::OnAnimatorMoveCallback() {
    const float seconds = Time::Delta();
    KeepPace();
    Vec3 step = controller->Root().delta * _movementMultiplayer;
    if (!pet->Enabled() || pet->IsGrounded()) {
        gravity = 0;
    } else {
        gravity -= 9.81f * seconds * seconds * 0.5f;
        step.y = gravity;
    }
    const Vec3 before = Body().Position();
    pet->Move(step + sidestep * seconds);
    Body().SetRotation(FromAxis(UP, turn * 360 * seconds) * controller->Root().rotation);
    controller->anim->SetFloat("Turn", std::clamp(_multiplayerTurnAnimParam * turn, -1.0f, 1.0f));
    controller->anim->SetLayerWeight(LEAN_LAYER, std::abs(turn));
    WatchProgress(step, before);
}

void PetMoveBehaviour::WatchProgress(Vec3 wanted, Vec3 before) {
    constexpr float standing = 0.12f;  // metres a second; a clip slower than this cannot show whether the pet is stuck
    const float seconds = Time::Delta(), expected = glm::length(AlongGround(wanted));
    if (expected <= standing * seconds || glm::length(AlongGround(Body().Position() - before)) >= expected * 0.5f) {
        stuckTimer = 0;
        stuckTimer2 = std::max(stuckTimer2 - seconds, 0.0f);
        return;
    }
    stuckTimer += seconds;
    stuckTimer2 += seconds;
    if (stuckTimer2 > 3) {
        condition->SetTeleporting(true);
        targetSpeed = 0;
    } else if (stuckTimer > 1) {
        stuckTimer = 0.5f;  // look for another way twice a second, not in every step
        condition->RecalculatePath(ai->agentName);
    }
}

// ---- now and then another gait ----

void PetMoveBehaviour::OnEnabled() {
    nearest.reserve(16);  // enough for a crowded corner, so that meeting somebody allocates nothing
    currentMoveAnim = anim;
    if (!alternativeMoves.empty()) StartRoutine(VaryGait());
}

Ref<AnimationsContainer> PetMoveBehaviour::SetGait(Ref<AnimationsContainer> gait) {
    currentMoveAnim = gait;
    if (running && moving) PlayMove(gait);
    return std::exchange(anim, gait);
}

Routine PetMoveBehaviour::VaryGait() {
    for (;;) {
        const bool onFloor =
            pet && condition && Body().Position().y - HeightAreasManager::FloorHeight(Body().Position()) < 0.1f;
        if (onFloor && condition->path.size() > 1 && Random::Value() < 0.1f) {
            currentMoveAnim = CollectionExtensions::GetRandomItem(alternativeMoves);
            if (running && moving) PlayMove(currentMoveAnim);
            const float duration = currentMoveAnim->GetDuration(skeletonType, 2);
            AWAIT(Seconds(Random::Range(duration, 3 * duration)));
        }
        if (!(currentMoveAnim == anim) && moving && running) PlayMove(anim);
        currentMoveAnim = anim;
        AWAIT(Seconds(Random::Range(3.0f, 5.0f)));
    }
}

void PetMoveBehaviour::OnTriggerEnter(Collider& other) {
    const Ref<Entity> thing = other.EntityRef();
    const bool isInTheWay = thing->Get<CharacterBody>() || thing->Get<Item>();
    if (isInTheWay && pet && !(thing == pet->EntityRef())) AddOnce(nearest, thing);
}
