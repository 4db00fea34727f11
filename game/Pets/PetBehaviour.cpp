#include "game/Pets/PetBehaviour.h"

#include "engine/navigation/Navigation.h"
#include "game/Pets/Pet.h"
#include "game/Pets/PetAI.h"

void PetBehaviour::Init(Ref<PetAI> newAi) {
    ai = newAi;
    const Ref<PetController> body = ai->pet ? ai->pet : ai->Get<PetController>();
    pet = body ? body->characterController : nullptr;
    controller = body ? body->animatorController : nullptr;
    if (const Ref<Pet> self = ai->Get<Pet>()) skeletonType = self->SkeletonType;
    condition = ai->Condition();
}

void PetBehaviour::OnDestroyed() {
    if (running) Exit();
}

void PetBehaviour::Steer(Vec3 direction, float share) {
    if (AlongGround(direction) != Vec3(0))
        Body().SetRotation(BlendTurn(Body().Rotation(), LookRotation(AlongGround(direction)), share));
}

static bool IsOnFloor(Vec3 place, const std::string& agent) {
    constexpr float nearby = 0.25f;
    Vec3 onFloor;
    return Navigation::NearestPoint(place, nearby, onFloor, agent);
}

bool PetBehaviour::CanWalkStraight(Vec3 from, Vec3 to) const {
    return IsOnFloor(from, ai->agentName) && IsOnFloor(to, ai->agentName) &&
           Navigation::IsStraightFree(from, to, ai->agentName);
}

Routine PetBehaviour::GoToPoint(Vec3 point, Ref<Entity> bone) {
    constexpr float PATIENCE = 2;  // seconds without getting nearer: something is in the way
    const Ref<Entity> part = bone ? bone : pet->EntityRef();
    float last = std::numeric_limits<float>::max(), nearest = last, hindered = 0;
    // Frames in which the pet got farther away. Its clip may sway a little; at the third such frame it has passed the
    // point.
    int growing = 0;
    const auto tell = [&](const char* what, Vec3 at) {
        if (log) Log::Info(this, Format("{0} {1}", what, at));
    };
    tell("Bone", part->Position());
    tell("Point", point);
    for (;;) {
        const float distance = glm::length(AlongGround(point - part->Position()));
        if (distance > last + 0.001f) ++growing;
        hindered = distance < nearest - 0.01f ? 0 : hindered + Time::Delta();
        if (hindered == 0) nearest = distance;
        if (growing > 2 || distance <= 0.01f || hindered > PATIENCE) break;
        Steer(point - part->Position(), 5 * Time::Delta());
        last = distance;
        co_await NextFrame();
    }
    tell("Move", AlongGround(point - part->Position()));
    Body().SetPosition(Body().Position() + AlongGround(point - part->Position()));
    tell("Done", Body().Position());
}

Routine PetBehaviour::FollowPath(Vec3 point, Callback<> onFinish, Ref<Entity> bone) {
    const Ref<Entity> part = bone ? bone : pet->EntityRef();
    std::vector<Vec3> corners;
    PointOfInterest::NavMeshPath(Body().Position(), point, corners);
    for (size_t i = 0; i < corners.size(); ++i) {
        float last = std::numeric_limits<float>::max();
        for (;;) {
            const float distance = glm::length(AlongGround(corners[i] - part->Position()));
            if (distance <= 0.01f || distance > last + 0.001f) break;
            Steer(corners[i] - part->Position(), 5 * Time::Delta());
            last = distance;
            co_await NextFrame();
        }
        co_await NextFrame();
    }
    onFinish();
}

Routine PetBehaviour::Look(Vec3 direction) {
    const Quat target = LookRotation(AlongGround(direction));
    while (DegreesBetween(Body().Rotation(), target) > 1) {
        Body().SetRotation(BlendTurn(Body().Rotation(), target, 5 * Time::Delta()));
        co_await NextFrame();
    }
}

// ---- what a pet's behaviours know together ----

PetBehaviourCondition::PetBehaviourCondition() {
    for (std::vector<Vec3>* way : {&path, &storedPath, &rawPath}) way->reserve(Navigation::USUAL_CORNERS);
    subpoints.reserve(Navigation::USUAL_CORNERS);
}

Vec3 PetBehaviourCondition::PetPosition() const { return ai->GetEntity().Position(); }

void PetBehaviourCondition::StartPath() {
    storedPath = path;
    rawPath = PointOfInterest::nmPathTemp();
    SetTargetPoints(PetPosition(), path.empty() ? PetPosition() : path.front());
}

void PetBehaviourCondition::SetPointOfInterest(Ref<PointOfInterest> newPoi, Ref<PetBehaviour> setter, const char*,
                                               bool isLogged, const std::string& agentName) {
    const Ref<Object> self = &ai->GetEntity();
    poiSetter = setter;
    pathIsValid = true;
    Ref<PointOfInterest> start = poi == newPoi ? nullptr : poi;
    if (start && glm::distance(start->GetEntity().Position(), PetPosition()) > 0.25f) start = nullptr;
    if (poi) poi->Free(self);
    poi = newPoi;
    if (!newPoi) {
        path = storedPath = {PetPosition()};
        prevTargetPoint = PetPosition();
    } else {
        newPoi->Occupy(self);
        newPoi->GetPath(PetPosition(), start, path, agentName, isLogged, &subpoints);
        StartPath();
    }
    // With an empty path the pet would count as arrived and then glide through the walls to the point, so it teleports.
    const Vec3 nextStop = !path.empty() ? path.front() : newPoi->GetEntity().Position();
    if (glm::distance(nextStop, PetPosition()) > 1 && !IsHeld()) {
        Log::Error(ai.Get(), "Can not find path to " + (newPoi ? newPoi->Name() : std::string("nowhere")));
        if (std::vector<Vec3> unused; newPoi)
            // This second call has no effect but to log the reason.
            newPoi->GetPath(PetPosition(), start, unused, agentName, true);
        SetTeleporting(true);
    }
}

/// Whether the pet is in the player's paws, in the air, or on a device that has switched its body off. Such a pet will
/// be let go somewhere else, so a way from here would be of no use.
bool PetBehaviourCondition::IsHeld() const {
    if (!pet) return false;
    const bool isMoved = pet->characterController && !pet->characterController->Enabled();
    return isMoved || isFlung || Released || (pet->petItem && pet->petItem->holder);
}

void PetBehaviourCondition::FindWayFromHere(const std::string& agentName) {
    if (!poi) return ForgetWay();
    RecalculatePath(agentName);
    if (path.empty()) SetTeleporting(true);
}

void PetBehaviourCondition::RecalculatePath(const std::string& agentName) {
    if (!poi) return;
    poi->GetPath(PetPosition(), nullptr, path, agentName, false, &subpoints);
    StartPath();
}

void PetBehaviourCondition::RecalculatePath(Vec3 target) {
    PointOfInterest::NavMeshPath(PetPosition(), target, path);
    StartPath();
}

void PetBehaviourCondition::Arrive(Vec3 point) {
    SetTargetPoints(point, point);
    ForgetWay();
    idleTimer = 10;
}

void PetBehaviourCondition::Remember(Vec3 position) { trail.PushBack(position); }

void PetBehaviourCondition::SetTeleporting(bool value) {
    if (value && !isTeleporting && ai) {
        const Vec3 at = PetPosition();
        const float lately = trail.IsEmpty() ? 0 : glm::distance(trail.Front(), at);
        Log::Info(ai.Get(), Format("Teleporting {0}: no way on from {1} after {2} m", ai->Name(), at, lately) +
                                (poi ? " to " + poi->Name() : ""));
    }
    isTeleporting = value;
}

void PetBehaviourCondition::Disable() {
    if (poi && ai) poi->Free(Ref<Object>(&ai->GetEntity()));
    poi = nullptr;
    ForgetWay();
}
