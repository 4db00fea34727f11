#pragma once
#include <vector>

#include "engine/Prelude.h"

namespace Corvale::Utils {

/// Smooth lines through points of the world.
struct Bezier {
    static constexpr int MAX_POINT = 10;  // steps of a quadratic curve
    static constexpr int DEGREE_2 = 2;

    /// Passes through every point; needs two. Leaves the first one slowly.
    static std::vector<Vec3> GetCurved(const std::vector<Vec3>& points, int resolution);
    /// Bends towards the middle moved by `offset`.
    static std::vector<Vec3> GetQuadraticBezier(Vec3 startPoint, Vec3 endPoint, Vec3 offset);
    /// Start, control and end.
    static std::vector<Vec3> GetQuadraticBezier(const std::vector<Vec3>& points);
    static Vec3 GetMiddlePoint(Vec3 a, Vec3 b) { return (a + b) * 0.5f; }
};

}  // namespace Corvale::Utils
