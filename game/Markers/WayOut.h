#pragma once
#include "engine/Prelude.h"
#include "engine/render/CameraView.h"

/// Finds where the way to a thing in another room leaves the one in which the player is, a doorway or the stairs, or
/// where it first bends before that.
class WayOut {
public:
    static bool IsToOtherFloor(const Entity& player, const Entity& thing);
    /// False when the thing is in the same room. `walker` is a kind of walker of NavigationAgents, `walls` are the
    /// layers of walls.
    bool Find(const Entity& player, const CameraView& camera, const Entity& thing, const std::string& walker,
              uint32_t walls);

    /// The place found: on the floor, but as much higher as it has to be for the player to see it.
    Vec3 PlaceFor(const Entity& player, const CameraView& camera) const;

private:
    Vec3 place{0};
    std::vector<Vec3> corners;  // of the way
};
