#include "game/Pets/Behaviours/Chase.h"

#include <algorithm>
#include <cmath>

#include "game/Pets/Behaviours/Locomotion.h"
#include "game/Pets/Pet.h"
#include "game/PointsOfInterest/NavigationManager.h"

static constexpr float REACHED = 0.6f;  // metres from a point of the way

void Chase::Start(Ref<PetAI> who) {
    runner = who;
    timer = 0;
    StandStill();
    others.clear();
    for (const Ref<Pet>& pet : CharactersManager::Instance()->GetAllOf<Pet>())
        if (!(pet->EntityRef() == who->EntityRef())) others.push_back(pet->EntityRef());
}

bool Chase::RunTo(Vec3 goal) {
    NavigationManager::NavMeshPath(Body().Position(), goal, path, 30, agent);
    next = 0;
    return !path.empty();
}

void Chase::StandStill() {
    path.clear();
    turn = 0;
    playing = nullptr;  // the owner may play other clips now, so the next one must be started anew
}

bool Chase::IsBeforeClosedDoor() const {
    const Ref<DoorTrigger> trigger = runner->Condition()->currentDoor;
    return trigger && trigger->door && !trigger->door->isOpened();
}

Chase::Next Chase::RunAbout(bool isKitten) {
    if (IsBeforeClosedDoor() && next < path.size() &&
        runner->DoorIsObstacle(runner->Condition()->currentDoor->door, std::span(path).subspan(next)))
        timer = 0;
    if (timer > 0) {
        timer -= Time::Delta();
    } else {
        const Ref<PointOfInterest> goal = PointOfInterest::GetRandom(isGoal, isKitten);
        if (goal && !RunTo(goal->GetEntity().Position())) runner->Condition()->SetTeleporting(true);
        timer = goalSeconds;
    }
    const Next now = GoOn();
    if (next + 1 >= path.size()) timer = std::min(timer, 0.5f);
    return now;
}

Chase::Next Chase::GoOn(bool mayLeap) {
    if (path.empty()) {
        playing = nullptr;
        return Next::Stand;
    }
    next = NextPoint();
    point = path[next];
    const std::shared_ptr<PetBehaviourCondition>& condition = runner->Condition();
    condition->SetTargetPoints(condition->prevTargetPoint, point);
    return Aim(mayLeap);
}

Chase::Next Chase::Aim(bool mayLeap) {
    if (mayLeap && IsSomebodyAhead() && !IsBeforeClosedDoor()) {
        turn = 0;
        Play(jumpAnim);
        return Next::Leap;
    }
    const Vec3 way = Normalized(AlongGround(point - Body().Position()));
    if (glm::dot(way, Body().Forward()) < 0) {  // the point lies behind the creature: it turns on the spot
        turn = turn > 0 ? 1.0f : -1.0f;
        Play(turn > 0 ? turnRightAnim : turnLeftAnim);
    } else {
        Play(runAnim);
    }
    turn += (glm::dot(way, Body().Right()) - turn) * Clamp01(Time::Delta() * 10);
    return Next::Run;
}

bool Chase::IsSomebodyAhead() const {
    constexpr float near = 1.5f, sameHeight = 0.3f, ahead = 0.9f;
    return std::any_of(others.begin(), others.end(), [this](const Ref<Entity>& other) {
        if (!other || !other->Active()) return false;
        const Vec3 way = other->Position() - Body().Position();
        return std::abs(way.y) <= sameHeight && glm::length(AlongGround(way)) <= near &&
               glm::dot(Normalized(AlongGround(way)), Body().Forward()) > ahead;
    });
}

/// The nearest of the points that have not been passed yet.
size_t Chase::NextPoint() const {
    const auto distance = [this](size_t i) { return glm::length(AlongGround(path[i] - Body().Position())); };
    size_t nearest = std::min(next, path.size() - 1);
    while (nearest + 1 < path.size() && distance(nearest) <= REACHED) ++nearest;
    for (size_t i = nearest + 1; i < path.size(); ++i)
        if (distance(i) < distance(nearest)) nearest = i;
    return nearest;
}

void Chase::Play(const Ref<AnimationsContainer>& movement) {
    if (movement == playing) return;
    playing = movement;
    const Ref<Animation> one = movement ? movement->GetAnimation(skeletonType) : nullptr;
    if (one && runner->pet && runner->pet->animatorController) runner->pet->animatorController->Play(one);
}

void Chase::Turn() {
    if (!runner || !runner->pet) return;
    Body().SetRotation(FromAxis(UP, turn * 360 * Time::Delta()) * Body().Rotation());
    const Ref<Animator> animator = runner->pet->animatorController->anim;
    animator->SetFloat("Turn", std::clamp(turn, -1.0f, 1.0f));
    animator->SetLayerWeight(LEAN_LAYER, std::abs(turn));
}

void Chase::End() {
    turn = 0;
    const Ref<AnimatorController> clips = runner && runner->pet ? runner->pet->animatorController : nullptr;
    if (!clips || !clips->anim) return;
    clips->anim->SetFloat("Turn", 0);
    clips->anim->SetLayerWeight(LEAN_LAYER, 0);
}
