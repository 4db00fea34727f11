#pragma once
#include "engine/core/Math.h"

/// The velocity with which a thrown item reaches the point that the player looks at.
struct ThrowRule {
    static constexpr float SLOPE = 0.1f;  // the item starts upwards: metres of height per metre of distance
    static constexpr float FARTHEST_SPEED = 20;
    /// `way` leads from the item to the point. When the point is too high for that slope, the item flies straight at it
    /// with `directSpeed`.
    static engine::Vec3 Velocity(engine::Vec3 way, float directSpeed);
    /// The velocity when the player looks at nothing within reach.
    static engine::Vec3 Fallback(engine::Vec3 forward);
};
