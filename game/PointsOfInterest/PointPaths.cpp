// Finds the way to a point: over the floor and along the chains of sub points.
#include <algorithm>

#include "engine/navigation/Navigation.h"
#include "engine/physics/Physics.h"
#include "game/PointsOfInterest/FloorBeside.h"
#include "game/PointsOfInterest/PointOfInterest.h"

int PointOfInterest::LevelOf(Vec3 position) {
    const float above = position.y - HeightAreasManager::FloorHeight(position);
    return above < 0.2f ? 0 : above < 1.1f ? 1 : 2;
}

bool PointOfInterest::NavMeshPath(Vec3 from, Vec3 to, std::vector<Vec3>& pathPoints, const std::string& agentName) {
    pathPoints.clear();
    rawCorners.clear();
    const std::string agent = agentName.empty() ? agentName : GetNavMeshAgentID(agentName);
    if (Navigation::FindPath(from, to, pathPoints, agent) == PathStatus::None &&
        (agent.empty() || Navigation::FindPath(from, to, pathPoints) == PathStatus::None))
        return false;
    rawCorners.reserve(pathPoints.capacity());
    rawCorners = pathPoints;
    SimplifyPathWithRaycast(pathPoints, agent);
    return true;
}

void PointOfInterest::SimplifyPathWithRaycast(std::vector<Vec3>& path, const std::string& agentName) {
    for (size_t anchor = 0; anchor + 2 < path.size();) {
        if (Navigation::IsStraightFree(path[anchor], path[anchor + 2], agentName))
            path.erase(path.begin() + long(anchor) + 1);
        else
            ++anchor;
    }
}

std::string PointOfInterest::GetNavMeshAgentID(const std::string& name) {
    if (Navigation::HasAgent(name)) return name;
    Log::Error("AgentID == null");
    return {};
}

std::vector<Vec3> PointOfInterest::Split(Vec3 p1, Vec3 p2, int numSegments) {
    std::vector<Vec3> points;
    for (int i = 0; i < numSegments; ++i) points.push_back(Blend(p1, p2, float(i) / float(numSegments)));
    points.push_back(p2);
    return points;
}

bool PointOfInterest::IsReachable(Vec3 from, Vec3 to, float& dist) {
    std::vector<Vec3> corners;
    Navigation::FindPath(from, to, corners);
    dist = corners.empty() ? 999 : glm::distance(corners.back(), to);
    return dist < 0.05f;
}

Ref<SubPoint> PointOfInterest::ClosestSubpoint(Vec3 from, int level) {
    Ref<SubPoint> closest;
    float least = std::numeric_limits<float>::max();
    for (const Ref<SubPoint>& point : allSubPoints()) {
        if (!point || (level >= 0 && point->level != level)) continue;
        if (const float distance = glm::distance(point->GetEntity().Position(), from); distance < least) {
            least = distance;
            closest = point;
        }
    }
    return closest;
}

bool PointOfInterest::FindLevel(const Ref<SubPoint>& from, int level, std::vector<Ref<SubPoint>>& chain) {
    for (const Ref<SubPoint>& link : from->links) {
        if (!link || Contains(chain, link)) continue;
        chain.push_back(link);
        if (link->level == level || FindLevel(link, level, chain)) return true;
        chain.pop_back();
    }
    return false;
}

/// The chain from a high node down to the floor. Returns false and an empty chain when nothing leads down.
bool PointOfInterest::ChainToFloor(const Ref<SubPoint>& from, std::vector<Ref<SubPoint>>& chain) {
    chain.reserve(Navigation::USUAL_CORNERS);
    chain.assign(1, from);
    if (FindLevel(from, 0, chain)) return true;
    chain.clear();
    return false;
}

uint32_t PointOfInterest::SolidForPets() { return ~Layers::Mask({"Player", "PlayerBarrier", "Pets", "Items"}); }

namespace {

constexpr float KNEES = 0.15f;  // metres; what is lower does not stop a walker

/// Whether something solid stands between a place on a piece of furniture and another place, seen from above.
bool IsWallBetween(Vec3 high, Vec3 place) {
    const Vec3 way = AlongGround(place - high);
    CastHit wall;
    return Physics::RayCast(high + UP * KNEES, way, glm::length(way), wall, PointOfInterest::SolidForPets());
}

/// Whether both places are on the same bed or table.
bool IsOneSurface(Vec3 from, Vec3 to) {
    constexpr float STEP = 0.2f;  // metres
    if (IsWallBetween(from, to)) return false;
    CastHit top;
    for (float way = 0; way < glm::distance(from, to); way += STEP)
        if (!Physics::RayCast(MoveTowards(from, to, way) + UP * KNEES, -UP, 2 * KNEES, top)) return false;
    return true;
}

/// The nearest floor may be that of the next room, or of the yard: also for a pet on a low bed by the wall.
bool IsNearestFloorBehindWall(Vec3 from) {
    Vec3 floor;
    return Navigation::NearestPoint(from, 1, floor) && IsWallBetween(from, floor);
}

}  // namespace

void PointOfInterest::GetPath(Vec3 from, Ref<SubPoint> fromPoint, std::vector<Vec3>& path, const std::string& agentName,
                              bool log, std::vector<Ref<SubPoint>>* subpoints) const {
    static std::vector<Vec3> leg;  // static, to keep their memory, because ways are searched all the time
    static std::vector<Ref<SubPoint>> down, up;
    path.clear();
    down.clear();
    up.clear();
    if (subpoints) subpoints->clear();
    const int startLevel = fromPoint ? fromPoint->level : LevelOf(from);
    const Vec3 target = GetEntity().Position();
    if (log) {
        Log::Info(this, Format("Get path from {0} {1} to {2}", from, fromPoint ? fromPoint->Name() : "null", Name()));
        Log::Info(this, Format("Level {0} {1}", startLevel, HeightAreasManager::FloorHeight(from)));
    }
    const auto notFound = [&] {
        if (log) Log::Info(this, "[POI] Not found " + Name());
    };

    if (startLevel > 0) {
        Ref<SubPoint> start = fromPoint ? fromPoint : ClosestSubpoint(from, startLevel);
        if (!start && level == 0) start = ClosestSubpoint(from, -1);
        if (!start) return Log::Error(this, "[POI] Can not find start point of level " + std::to_string(startLevel));
        if (start->level == 0)
            down.push_back(start);
        else if (!ChainToFloor(start, down))
            return notFound();
    }
    if (level > 0 && !ChainToFloor(const_cast<PointOfInterest*>(this), up)) return notFound();

    // Thrown onto furniture, the pet goes to where one leaps down from it, or leaps where it stands. From a low bed by
    // the wall it steps down, too.
    const bool staysOnTop = startLevel > 0 && !fromPoint && IsOneSurface(from, down.front()->GetEntity().Position());
    const bool isWayFree = startLevel > 0 ? fromPoint || staysOnTop : !IsNearestFloorBehindWall(from);
    const std::optional<Vec3> beside =
        isWayFree ? std::nullopt : FloorBeside(from, 0.5f, {}, [&](Vec3 floor) { return !IsWallBetween(from, floor); });
    if (beside) down.clear();

    const Vec3 floorStart = beside ? *beside : down.empty() ? from : down.back()->GetEntity().Position();
    const Vec3 floorEnd = up.empty() ? target : up.back()->GetEntity().Position();
    for (const Ref<SubPoint>& node : down) path.push_back(node->GetEntity().Position());
    if (NavMeshPath(floorStart, floorEnd, leg, agentName)) path.insert(path.end(), leg.begin(), leg.end());
    for (size_t i = up.size(); i-- > 0;) path.push_back(up[i]->GetEntity().Position());
    if (subpoints) {
        subpoints->resize(path.size());
        std::copy(down.begin(), down.end(), subpoints->begin());
        std::copy(up.rbegin(), up.rend(), subpoints->end() - long(up.size()));
    }
    if (!path.empty() && glm::distance(path.front(), from) > 1) {
        if (staysOnTop || beside)
            leg.assign(1, from);
        else
            NavMeshPath(from, path.front(), leg, agentName);
        path.insert(path.begin(), leg.begin(), leg.end());
        if (subpoints) subpoints->insert(subpoints->begin(), leg.size(), nullptr);
    }
}
