#include "game/Markers/WayOut.h"

#include <algorithm>
#include <cmath>

#include "engine/navigation/Navigation.h"
#include "engine/physics/Physics.h"
#include "game/Items/IItemHolder.h"
#include "game/Items/Item.h"
#include "game/Markers/ScreenProjection.h"
#include "game/PointsOfInterest/HeightAreas.h"

static constexpr float OVER_DOORS = 2.45f;  // metres above the floor

bool WayOut::IsToOtherFloor(const Entity& player, const Entity& thing) {
    constexpr float STOREY = 2.4f, STAIR = 0.3f;  // metres
    const float from = HeightAreasManager::FloorHeight(player.Position()),
                to = HeightAreasManager::FloorHeight(thing.Position());
    // Whoever is on the stairs already, with the thing at their upper end, goes on.
    return std::abs(to - from) > STOREY || (from > 0 && to > from + STAIR);
}

Vec3 WayOut::PlaceFor(const Entity& player, const CameraView& camera) const {
    constexpr float FLOOR_FROM = 3.7f;  // metres; so far away and farther, the player sees the floor
    constexpr float NEAR = 1.4f;        // metres over the floor right before the player
    // A pet in the paws hides the floor behind it: shares of the screen's height, from the middle to its cheeks, from
    // there to where the sign is on the floor again, and from the lower edge to over its ears.
    constexpr float CHEEKS = 0.16f, BESIDE = 0.1f, EARS = 0.56f;
    const float away = glm::length(AlongGround(place - player.Position()));
    const float height = NEAR * Clamp01(1 - away / FLOOR_FROM);
    const Ref<IItemHolder> paws = player.Get<IItemHolder>();
    const ScreenProjection floor(camera, place, 1, 0);
    if (!paws || !paws->CurrentItem() || !paws->CurrentItem()->IsPet() || floor.IsBeside()) return place + UP * height;
    const float behindPet = Clamp01((CHEEKS + BESIDE - std::abs(floor.offset.x) / floor.size.y) / BESIDE);
    const ViewRay ray = camera.RayThrough({floor.point.x / floor.size.x, EARS});
    const float slope = ray.direction.y / std::max(glm::length(AlongGround(ray.direction)), 0.1f);
    const float overEars = ray.origin.y + slope * glm::length(AlongGround(place - ray.origin)) - place.y;
    return place + UP * Blend(height, std::max(overEars, 0.0f), behindPet);
}

/// Looks over doors and furniture, so that only walls count. `height` is that of the line.
static bool IsWallBetween(Vec3 from, Vec3 to, float height, uint32_t walls) {
    const Vec3 along = AlongGround(to - from);
    CastHit wall;
    return Physics::RayCast({from.x, height, from.z}, along, glm::length(along), wall, walls);
}

/// Where the player can stand to reach the thing. The floor that is nearest to something on a counter can be behind the
/// wall.
static Vec3 PlaceBefore(Vec3 thing, float floor, const std::string& walker, uint32_t walls) {
    constexpr float STEP = 0.5f, FARTHEST = 1.5f, TURN = 45;  // metres, degrees
    for (float away = 0; away <= FARTHEST; away += STEP)
        for (float angle = 0; angle < (away > 0 ? 360 : TURN); angle += TURN) {
            const Vec3 place = Vec3(thing.x, floor, thing.z) + FromAxis(UP, angle) * FORWARD * away;
            Vec3 found;
            if (Navigation::NearestPoint(place, STEP / 2, found, walker) &&
                !IsWallBetween(found, thing, floor + OVER_DOORS, walls))
                return found;
        }
    return thing;
}

/// Whether people get there who walk straight ahead: they slide past a corner that stands only a little in the way.
static bool IsNearlyStraight(Vec3 from, Vec3 to, const std::vector<Vec3>& corners, size_t passed) {
    constexpr float SLIDES = 0.4f;  // metres
    const Vec3 side = glm::cross(Normalized(AlongGround(to - from)), UP);
    return std::all_of(corners.begin(), corners.begin() + ptrdiff_t(passed),
                       [&](Vec3 corner) { return std::abs(glm::dot(corner - from, side)) < SLIDES; });
}

bool WayOut::Find(const Entity& player, const CameraView& camera, const Entity& thing, const std::string& walker,
                  uint32_t walls) {
    constexpr float STEP = 0.25f, AHEAD = 1, STAIR = 0.3f;  // metres
    const Vec3 here = player.Position(), there = thing.Position();
    const bool isToOtherFloor = IsToOtherFloor(player, thing);
    // On the stairs, the lines must not pass over the walls of the room below, so the thing's floor counts.
    const float floor = HeightAreasManager::FloorHeight(there);
    const float height = (isToOtherFloor ? here.y : floor) + OVER_DOORS;
    const auto isOutside = [&](Vec3 point) {
        return (isToOtherFloor && std::abs(point.y - here.y) > STAIR) || IsWallBetween(here, point, height, walls);
    };
    const auto isSeen = [&](Vec3 point) {
        static const uint32_t MOVABLE = Layers::Mask({"Pets", "Items", "Player"});
        const Vec3 eye = camera.GetEntity().Position(), way = point + UP * STAIR - eye;
        CastHit hit;
        return !Physics::RayCast(eye, way, glm::length(way), hit, walls & ~MOVABLE);
    };
    if (!isOutside(there)) return false;
    const Vec3 goal = PlaceBefore(there, floor, walker, walls);
    if (Navigation::FindPath(here, goal, corners, walker) == PathStatus::None) return false;
    // People walk straight to the sign, so it stands before the next bend of the way, and before an open door that
    // hides the rest. Right before an exit or a bend it is a little beyond.
    Vec3 at = corners.front();
    float walked = 0;
    bool isOut = false, isPlaced = false;
    for (size_t i = 0; i < corners.size(); ++i)
        while (at != corners[i]) {
            const Vec3 next = MoveTowards(at, corners[i], STEP);
            walked += glm::distance(at, next);
            at = next;
            isOut = isOut || isOutside(at);
            isPlaced = isPlaced || (walked > AHEAD && (isOut || !IsNearlyStraight(here, at, corners, i)));
            if (!isPlaced && (walked <= AHEAD || isSeen(at))) place = at;
            if (isPlaced && isOut) return true;
        }
    return false;
}
