#include "game/Markers/WayOut.h"

#include <algorithm>

#include "engine/navigation/Navigation.h"
#include "engine/physics/Physics.h"
#include "game/Items/IItemHolder.h"
#include "game/Items/Item.h"
#include "game/PointsOfInterest/HeightAreas.h"

static constexpr float OVER_DOORS = 2.45f;  // metres above the floor

bool WayOut::IsToOtherFloor(const Entity& player, const Entity& thing) {
    constexpr float DOWNSTAIRS = -1.2f;
    const float up = thing.Position().y - player.Position().y;
    return up < DOWNSTAIRS || up > OVER_DOORS;
}

Vec3 WayOut::PlaceFor(const Entity& player) const {
    constexpr float FLOOR_FROM = 3;   // so far away and farther, the player sees the floor
    constexpr float OVER_PET = 1.4f;  // seen over a pet in the paws
    const Ref<IItemHolder> paws = player.Get<IItemHolder>();
    const bool isFloorHidden = paws && paws->CurrentItem() && paws->CurrentItem()->IsPet();
    const float nearness = Clamp01(1 - glm::distance(place, player.Position()) / FLOOR_FROM);
    return place + UP * OVER_PET * (isFloorHidden ? 1 : nearness);
}

bool WayOut::Find(const Entity& player, const Entity& thing, const std::string& walker, uint32_t walls) {
    constexpr float STEP = 0.3f, EXACT = 0.2f;
    constexpr float AHEAD = 1;  // at least so far from the player, who sees nothing that is nearer
    const Vec3 here = player.Position(), there = thing.Position();
    const bool isToOtherFloor = IsToOtherFloor(player, thing);
    // The rays are above doors and furniture, so that they hit only walls. From the stairs they must not pass over
    // those, so the floor on which the thing is counts.
    const float height = (isToOtherFloor ? here.y : HeightAreasManager::FloorHeight(there)) + OVER_DOORS;
    const auto isOutside = [&](Vec3 point) {
        if (isToOtherFloor && std::abs(point.y - here.y) > STEP) return true;
        const Vec3 along = AlongGround(point - here);
        CastHit wall;
        return Physics::RayCast({here.x, height, here.z}, along, glm::length(along), wall, walls);
    };
    if (!isOutside(there) || Navigation::FindPath(here, there, corners, walker) == PathStatus::None) return false;
    const auto outside = std::find_if(corners.begin(), corners.end(), isOutside);
    if (outside == corners.begin() || outside == corners.end()) return false;
    Vec3 inside = outside[-1], beyond = *outside;
    while (glm::distance(inside, beyond) > EXACT) {
        const Vec3 between = (inside + beyond) / 2.0f;
        (isOutside(between) ? beyond : inside) = between;
    }
    float left = AHEAD - glm::distance(inside, here);
    for (auto corner = outside; corner != corners.end() && left > 0; ++corner) {
        const Vec3 next = MoveTowards(inside, *corner, left);
        left -= glm::distance(inside, next);
        inside = next;
    }
    place = inside;
    return true;
}
