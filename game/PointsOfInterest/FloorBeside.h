#pragma once
#include <optional>

#include "engine/navigation/Navigation.h"
#include "game/PointsOfInterest/HeightAreas.h"

/// The floor beside a thing or a place on furniture, `nearest` metres away or more. The nearest floor of all can be
/// that of the next room, or of the yard, so `isOpen` tells which may be taken. `walker` is a kind of walker of
/// NavigationAgents.
template <class IsOpen>
std::optional<Vec3> FloorBeside(Vec3 place, float nearest, const std::string& walker, const IsOpen& isOpen) {
    constexpr float STEP = 0.5f, FARTHEST = 2.5f, TURN = 45;  // metres, degrees
    const Vec3 below(place.x, HeightAreasManager::FloorHeight(place), place.z);
    for (float away = nearest; away <= FARTHEST; away += STEP)
        for (float angle = 0; angle < (away > 0 ? 360 : TURN); angle += TURN) {
            Vec3 floor;
            const Vec3 wanted = below + FromAxis(UP, angle) * FORWARD * away;
            if (Navigation::NearestPoint(wanted, STEP / 2, floor, walker) && isOpen(floor)) return floor;
        }
    return {};
}
