#pragma once
#include "engine/core/Math.h"

/// With which speed a thrown thing reaches the point that the player looks at.
struct ThrowRule {
    static constexpr float SLOPE = 0.1f;  // it leaves rising by that much
    static constexpr float FARTHEST_SPEED = 20;
    /// `way` leads from the thing to the point. A point too high for the slope is shot at directly.
    static engine::Vec3 Velocity(engine::Vec3 way, float directSpeed);
    /// Where nothing is hit.
    static engine::Vec3 Fallback(engine::Vec3 forward);
};
