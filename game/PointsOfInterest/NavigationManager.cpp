#include "game/PointsOfInterest/NavigationManager.h"

#include "engine/navigation/Navigation.h"
#include "game/PointsOfInterest/PointOfInterest.h"
#include "game/PointsOfInterest/Splines.h"

REGISTER(NavigationManager)

/// Moves a corner outwards, away from the side to which the way turns. Where the way is straight, moves it to the
/// right.
static Vec3 WidenedCorner(Vec3 before, Vec3 corner, Vec3 after) {
    constexpr float width = 0.25f;
    const Vec3 turn = Normalized(after - corner) - Normalized(before - corner);
    const Vec3 middle = Normalized(AlongGround(turn)), next = after - corner;
    const float side = next.z * middle.x - next.x * middle.z >= 0 ? 1.0f : -1.0f;
    return corner + Vec3(middle.z, 0, -middle.x) * (width * side);
}

void NavigationManager::NavMeshPath(Vec3 from, Vec3 to, std::vector<Vec3>& pathPoints, int numSplinePoints,
                                    const std::string& agentName) {
    // A running pet finds its way anew in every frame, so the lists are static and keep their memory.
    static std::vector<Vec3> corners, widened;
    Navigation::FindPath(from, to, corners,
                         agentName.empty() ? agentName : PointOfInterest::GetNavMeshAgentID(agentName));
    widened.assign(corners.begin(), corners.end());
    for (size_t i = 1; i + 1 < corners.size(); ++i)
        widened[i] = WidenedCorner(corners[i - 1], corners[i], corners[i + 1]);
    if (widened.size() >= 2 && numSplinePoints >= 3)
        Splines::MakeSpline(widened, numSplinePoints, false, pathPoints);
    else
        pathPoints.assign(widened.begin(), widened.end());
}

void NavigationManager::Calc() {
    pathPoints.clear();
    if (from && to) NavMeshPath(from->Position(), to->Position(), pathPoints);
}
