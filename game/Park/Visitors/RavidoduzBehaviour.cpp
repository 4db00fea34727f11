/*
 * Helps the behaviours with turning, path finding and the reserved target point. A path holds the
 * corners still ahead, so a walker goes to its front and removes it on arrival.
 */
#include "game/Park/Visitors/RavidoduzBehaviour.h"

#include "engine/navigation/Navigation.h"
#include "game/Park/Visitors/RavidoduzNPC.h"

REGISTER(RavidoduzBehaviour)

void RavidoduzBehaviour::Condition::FreeTargetPoint() {
    if (targetPoint) targetPoint->Free(owner);
    targetPoint = nullptr;
}

void RavidoduzBehaviour::Condition::FindWayAnew() {
    if (path.empty()) return;
    // Copied first, because the search writes into the same path. If it fails, the goal becomes
    // the sole corner and the visitor walks straight there.
    const Vec3 goal = path.back();
    if (!VisitorWay::Find(ownerTransform->Position(), goal, path)) path.assign(1, goal);
}

Vec3 RavidoduzBehaviour::DirectionTo(Vec3 point) const {
    const Vec3 to = point - Body().Position();
    return Normalized(AlongGround(to));
}

void RavidoduzBehaviour::TurnTo(Vec3 direction, float speed) const {
    if (direction != Vec3(0))
        Body().SetRotation(BlendTurnSpherical(Body().Rotation(), LookRotation(direction), speed * Time::Delta()));
}

bool VisitorWay::Find(Vec3 from, Vec3 to, std::vector<Vec3>& way) {
    const bool isFound = PointOfInterest::NavMeshPath(from, to, way, AGENT);
    if (way.size() > 1) way.erase(way.begin());
    return isFound;
}

bool VisitorWay::Ground(Vec3 point, Vec3& found) {
    constexpr float REACH = 5;
    return Navigation::NearestPoint(point, REACH, found, AGENT);
}
