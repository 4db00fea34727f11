#include "game/Wishes/Kinds/OpenFloorWish.h"

#include <cmath>

#include "game/PointsOfInterest/HeightAreas.h"

void OpenFloorWish::Run(Ref<PointOfInterest>) {
    valid = true;
    ActivateBehaviour();
}

bool OpenFloorWish::IsValid(PetBehaviourCondition& blackboard) {
    if (!WasActivated && !HasRoom()) blackboard.idleTimer = 0;  // it takes no rest before it has found some
    return HasRoom() && !(item && item->holder) && (WasActivated || (StandsOnFloor() && !IsOnStairs()));
}

void OpenFloorWish::Enter() {
    WishBehaviour::Enter();
    if (!running) return;
    StayHere();
    applyGravity = true;
}

Vec3 OpenFloorWish::OnFloor() const {
    const Vec3 at = GetEntity().Position();
    return {at.x, HeightAreasManager::FloorHeight(at), at.z};
}

/// Asked anew whenever the pet has gone a little way.
bool OpenFloorWish::HasRoom() {
    const Vec3 now = GetEntity().Position();
    if (glm::distance(now, prevPos) <= 0.5f) return prevRes;
    prevPos = now;
    const Ref<PointOfInterest> nearest = PointOfInterest::GetNearestPoint(now, -1, true, false);
    if (!nearest) return prevRes = true;
    const Vec3 way = nearest->GetEntity().Position() - now;  // on the ground plan: a place on a high shelf counts, too
    return prevRes = std::hypot(way.x, way.z) > ROOM;
}

/// There the player cannot reach it between the posts.
bool OpenFloorWish::IsOnStairs() const {
    constexpr float step = 0.5f;
    const Vec3 at = OnFloor();
    for (const Vec3 side : {RIGHT, -RIGHT, FORWARD, -FORWARD})
        if (std::abs(HeightAreasManager::FloorHeight(at + side * step) - at.y) > 0.02f) return true;
    return false;
}

REGISTER(OpenFloorWish, WishBehaviour)
