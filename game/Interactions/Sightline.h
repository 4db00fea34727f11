#pragma once
#include "engine/Prelude.h"
#include "engine/physics/Physics.h"

/// A line from the player's eye into the world, and questions about how things lie relative to it.
struct Sightline {
    Vec3 from, direction;  // of length 1

    /// The sine of the angle between the line and the nearest point of the thing: 0 when the line meets the thing.
    float FromAim(const Collider& thing) const;
    /// Whether the line starts inside the hit collider. Models are not visible from within, so such a hit must not
    /// block the view: the player can stand with the eye inside the leaf of an open door.
    bool BeginsIn(const CastHit& hit) const;
};
