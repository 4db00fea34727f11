#include "game/Hands/ThrowRule.h"

#include <algorithm>
#include <cmath>

using engine::Vec3;

Vec3 ThrowRule::Velocity(Vec3 way, float directSpeed) {
    const float distance = glm::length(engine::AlongGround(way));
    const float drop = SLOPE * distance - way.y;
    if (drop <= 0) return engine::Normalized(way) * directSpeed;
    const float speed = std::sqrt(distance * distance * 9.81f * (1 + SLOPE * SLOPE) / (2 * drop));
    return engine::Normalized(Vec3(way.x, SLOPE * distance, way.z)) * std::min(speed, FARTHEST_SPEED);
}

Vec3 ThrowRule::Fallback(Vec3 forward) { return engine::Normalized(forward + engine::UP * 0.5f) * FARTHEST_SPEED; }
