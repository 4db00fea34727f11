#include "game/Markers/WayOut.h"

#include <algorithm>
#include <cmath>

#include "engine/navigation/Navigation.h"
#include "engine/physics/Physics.h"
#include "game/Common/InSight.h"
#include "game/Doors/Door.h"
#include "game/Items/IItemHolder.h"
#include "game/Items/Item.h"
#include "game/Markers/ScreenProjection.h"
#include "game/PointsOfInterest/HeightAreas.h"

bool WayOut::IsToOtherFloor(const Entity& player, const Entity& thing) {
    constexpr float STOREY = 2.4f, STAIR = 0.3f;  // metres
    const float from = HeightAreasManager::FloorHeight(player.Position()),
                to = HeightAreasManager::FloorHeight(thing.Position());
    // Whoever is on the stairs already, with the thing at their upper end, goes on.
    return std::abs(to - from) > STOREY || (from > 0 && to > from + STAIR);
}

Vec3 WayOut::PlaceFor(const Entity& player, const CameraView& camera) const {
    constexpr float FLOOR_FROM = 4.2f;  // metres; so far away and farther, the player sees the floor
    constexpr float NEAR = 1.55f;       // metres over the floor right before the player: as high as the eyes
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

/// Looks over doors and furniture, so that only walls count. `floor` is the one above which it looks.
static bool IsWallBetween(Vec3 from, Vec3 to, float floor) {
    constexpr float OVER_DOORS = 2.45f;  // metres
    static const uint32_t HOUSE = Layers::Mask({"Default"});
    const Vec3 along = AlongGround(to - from);
    CastHit wall;
    return Physics::RayCast({from.x, floor + OVER_DOORS, from.z}, along, glm::length(along), wall, HOUSE);
}

/// Where the player can stand to reach the thing. The floor that is nearest to something on a counter can be behind the
/// wall.
static Vec3 PlaceBefore(Vec3 thing, float floor, const std::string& walker) {
    constexpr float STEP = 0.5f, FARTHEST = 1.5f, TURN = 45;  // metres, degrees
    for (float away = 0; away <= FARTHEST; away += STEP)
        for (float angle = 0; angle < (away > 0 ? 360 : TURN); angle += TURN) {
            const Vec3 place = Vec3(thing.x, floor, thing.z) + FromAxis(UP, angle) * FORWARD * away;
            Vec3 found;
            if (Navigation::NearestPoint(place, STEP / 2, found, walker) && !IsWallBetween(found, thing, floor))
                return found;
        }
    return thing;
}

bool WayOut::Find(const Entity& player, Vec3 eye, const Entity& thing, const std::string& walker) {
    constexpr float STEP = 0.25f, SLIDES = 0.35f, OVER_FLOOR = 0.3f;  // metres
    const Vec3 here = player.Position(), there = thing.Position();
    // On the stairs, the line must not pass over the walls of the room below, so the thing's floor counts.
    const float floor = HeightAreasManager::FloorHeight(there);
    if (!IsToOtherFloor(player, thing) && !IsWallBetween(here, there, floor)) return false;
    if (Navigation::FindPath(here, PlaceBefore(there, floor, walker), corners, walker) == PathStatus::None)
        return false;
    // People walk straight to the sign, so it stands at the next bend. They slide past a corner that is only a little
    // in their way, and some bends are only in the way found: the floor between its ends is free.
    const auto isBend = [&](Vec3 corner, Vec3 after) {
        const Vec3 way = AlongGround(after - here), toCorner = AlongGround(corner - here);
        const float share = Clamp01(glm::dot(toCorner, way) / std::max(glm::dot(way, way), 0.01f));
        return glm::distance(toCorner, way * share) > SLIDES && !Navigation::IsStraightFree(here, after, walker);
    };
    size_t next = 1;
    while (next + 1 < corners.size() && !isBend(corners[next], corners[next + 1])) ++next;
    // Back along the way to where they see it. A closed door is as good as an open one: the sign then lies over it.
    const auto isSeen = [&](Vec3 floorThere) {
        CastHit before;
        return IsInSight(eye, floorThere + UP * OVER_FLOOR, nullptr, &before) || before.entity->GetInParents<Door>();
    };
    place = corners[next];
    while (next > 0 && !isSeen(place)) {
        place = MoveTowards(place, corners[next - 1], STEP);
        if (place == corners[next - 1]) --next;
    }
    return true;
}
