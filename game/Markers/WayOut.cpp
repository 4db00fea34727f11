#include "game/Markers/WayOut.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/navigation/Navigation.h"
#include "engine/physics/Physics.h"
#include "game/Common/InSight.h"
#include "game/Common/Utils.h"
#include "game/Doors/Door.h"
#include "game/Items/IItemHolder.h"
#include "game/Items/Item.h"
#include "game/Markers/ScreenProjection.h"
#include "game/PointsOfInterest/FloorBeside.h"

static constexpr float FLOOR_FROM = 4.2f;  // metres; so far away and farther, the player sees the floor

/// Whether a wall is in the way, or anything else that is part of the house.
static bool MeetsWall(Vec3 from, Vec3 way, float farthest, CastHit& wall) {
    static const uint32_t HOUSE = Layers::Mask({"Default"});
    return Physics::RayCast(from, AlongGround(way), farthest, wall, HOUSE);
}

bool WayOut::IsToOtherFloor(const Entity& player, const Entity& thing) {
    constexpr float STOREY = 2.4f, STAIR = 0.3f;  // metres
    const float from = HeightAreasManager::FloorHeight(player.Position()),
                to = HeightAreasManager::FloorHeight(thing.Position());
    // Whoever is on the stairs already, with the thing at their upper end, goes on.
    return std::abs(to - from) > STOREY || (from > 0 && to > from + STAIR);
}

Vec3 WayOut::PlaceFor(const Entity& player, const CameraView& camera) const {
    constexpr float EYE = 1.55f;  // metres
    // A pet in the paws hides the floor behind it: shares of the screen's height, from the middle to its cheeks, from
    // there to where the sign is on the floor again, and from the lower edge to over its ears.
    constexpr float CHEEKS = 0.16f, BESIDE = 0.1f, EARS = 0.56f;
    const float away = glm::length(AlongGround(place - player.Position()));
    // The player sees it before the floor behind it, never before a wall.
    const float behind = std::clamp(FLOOR_FROM - away, 0.0f, floorBehind);
    const float height = EYE * behind / std::max(away + behind, 0.01f);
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
    CastHit wall;
    return MeetsWall({from.x, floor + OVER_DOORS, from.z}, to - from, glm::length(AlongGround(to - from)), wall);
}

/// A pole, such as a flag's: people look past it and step round it.
static bool IsSlim(const CastHit& hit) {
    constexpr float SLIM = 0.35f;  // metres
    const Vec3 size = hit.collider->WorldBounds().Size();
    return std::max(size.x, size.z) <= SLIM;
}

/// Whether the way bends there only because of something slim or low, such as a pole or a pet's bed: people step round
/// it.
static bool IsRoundSmall(Vec3 corner) {
    constexpr float REACH = 0.4f, OVER_FLOOR = 0.6f;  // metres
    static const uint32_t SOLID = Layers::Mask({"Default", "Interactable"});
    std::array<CastHit, 8> hits;
    const int count = Physics::SphereCast(corner + UP * OVER_FLOOR, REACH, UP, 0.01f, hits, SOLID);
    return std::all_of(hits.begin(), hits.begin() + count, IsSlim);
}

bool WayOut::Find(const Entity& player, Vec3 eye, const Entity& thing, const std::string& walker) {
    constexpr float STEP = 0.25f, SLIDES = 0.25f, OVER_FLOOR = 0.3f, LOWEST_STEP = 0.1f;  // metres
    const Vec3 here = player.Position(), there = thing.Position();
    // On the stairs, the line must not pass over the walls of the room below, so the thing's floor counts.
    const float floor = HeightAreasManager::FloorHeight(there);
    const float floorHere = HeightAreasManager::FloorHeight(here);  // who stands on a bowl is not on the stairs
    if (!IsToOtherFloor(player, thing) && !IsWallBetween(here, there, floor)) return false;
    const auto isOpen = [&](Vec3 found) { return !IsWallBetween(found, there, floor); };
    const Vec3 goal = FloorBeside(there, 0, walker, isOpen).value_or(there);
    if (Navigation::FindPath(here, goal, corners, walker) == PathStatus::None) return false;
    // They walk straight to the sign, and slide past corners that are only a little in their way. Some corners are only
    // in the way found: the floor between its ends is free.
    const auto isAside = [&](Vec3 corner) {
        const Vec3 point = AlongGround(corner);
        const bool isOnStairs = std::abs(place.y - floorHere) > LOWEST_STEP;  // their first step must be shown
        return glm::distance(point, Utils::ProjectPointOnLine(point, AlongGround(here), AlongGround(place))) > SLIDES &&
               (isOnStairs || !IsRoundSmall(corner));
    };
    const auto isStraight = [&](size_t next) {
        return std::none_of(corners.begin() + 1, corners.begin() + next, isAside) ||
               Navigation::IsStraightFree(here, place, walker);
    };
    // A closed door is as good as an open one: the sign then lies over it.
    CastHit before;
    const auto isDoor = [&] { return bool(before.entity->GetInParents<Door>()); };
    const auto isSeen = [&] {
        return IsInSight(eye, place + UP * OVER_FLOOR, nullptr, &before) || isDoor() || IsSlim(before);
    };
    place = corners.back();
    size_t next = corners.size() - 1;
    while (next > 0 && !(isStraight(next) && isSeen())) {
        place = MoveTowards(place, corners[next - 1], STEP);
        if (place == corners[next - 1]) --next;
    }
    const bool isWall = MeetsWall(place + UP * OVER_FLOOR, place - here, FLOOR_FROM, before) && !isDoor();
    floorBehind = isWall ? before.distance : FLOOR_FROM;
    return true;
}
