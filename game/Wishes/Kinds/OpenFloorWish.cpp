#include "game/Wishes/Kinds/OpenFloorWish.h"

#include <cmath>

#include "game/PointsOfInterest/HeightAreas.h"

void OpenFloorWish::Run(Ref<PointOfInterest>) {
    valid = true;
    ActivateBehaviour();
}

bool OpenFloorWish::IsValid(PetBehaviourCondition& blackboard) {
    const bool isGoodPlace = HasRoom() && (WasActivated || (StandsOnFloor() && !IsOnStairs()));
    // The pet walks on without a rest until it has found one.
    if (!WasActivated && !isGoodPlace) blackboard.idleTimer = 0;
    return isGoodPlace && !(item && item->holder);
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

/// Whether there is no free point nearby. The answer is kept until the pet has walked half a metre.
bool OpenFloorWish::HasRoom() {
    const Vec3 now = GetEntity().Position();
    if (glm::distance(now, prevPos) <= 0.5f) return prevRes;
    prevPos = now;
    const Ref<PointOfInterest> nearest = PointOfInterest::GetNearestPoint(now, -1, true, false);
    return prevRes = !nearest || glm::distance(nearest->GetEntity().Position(), now) > ROOM;
}

/// On the stairs the player could not reach the pet between the posts of the railing.
bool OpenFloorWish::IsOnStairs() const {
    constexpr float step = 0.5f;
    const Vec3 at = OnFloor();
    for (const Vec3 side : {RIGHT, -RIGHT, FORWARD, -FORWARD})
        if (std::abs(HeightAreasManager::FloorHeight(at + side * step) - at.y) > 0.02f) return true;
    return false;
}

REGISTER(OpenFloorWish, WishBehaviour)
