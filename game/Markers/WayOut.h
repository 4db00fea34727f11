#pragma once
#include "engine/Prelude.h"
#include "engine/render/CameraView.h"

/// Finds where somebody who goes to a thing in another room walks first: the farthest place of the way that they see
/// and can walk straight to.
class WayOut {
public:
    static bool IsToOtherFloor(const Entity& player, const Entity& thing);
    /// False when the thing is in the same room. `walker` is a kind of walker of NavigationAgents.
    bool Find(const Entity& player, Vec3 eye, const Entity& thing, const std::string& walker);

    /// The place found: on the floor, but near the player higher, so that they see it.
    Vec3 PlaceFor(const Entity& player, const CameraView& camera) const;

private:
    Vec3 place{0};
    float floorBehind = 0;      // metres from there to the next wall
    std::vector<Vec3> corners;  // of the way
};
