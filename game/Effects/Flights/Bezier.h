#pragma once
#include <vector>

#include "engine/Prelude.h"

namespace Corvale::Utils {

/// Smooth lines through points of the world.
struct Bezier {
    static constexpr int MAX_POINT = 10;  // steps of a quadratic curve
    static constexpr int DEGREE_2 = 2;

    /// A curve through all points, of which there must be at least two.
    static std::vector<Vec3> GetCurved(const std::vector<Vec3>& points, int resolution);
    /// A curve that bends towards the middle between both points, moved by `offset`.
    static std::vector<Vec3> GetQuadraticBezier(Vec3 startPoint, Vec3 endPoint, Vec3 offset);
    /// `points` are the start, the control point and the end.
    static std::vector<Vec3> GetQuadraticBezier(const std::vector<Vec3>& points);
    static Vec3 GetMiddlePoint(Vec3 a, Vec3 b) { return (a + b) * 0.5f; }
};

}  // namespace Corvale::Utils
