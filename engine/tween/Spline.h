#pragma once
#include <array>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

/// The factors p of the curve p[0] + p[1] t + p[2] t² + p[3] t³, which leads smoothly from x1 (t = 0) to x2 (t = 1). x0
/// and x3 are the points before and after. dt0 to dt2 are the times between the four points.
template <class Value>
std::array<Value, 4> SmoothPolynomial(Value x0, Value x1, Value x2, Value x3, float dt0, float dt1, float dt2) {
    const Value in = ((x1 - x0) / dt0 - (x2 - x0) / (dt0 + dt1) + (x2 - x1) / dt1) * dt1;
    const Value out = ((x2 - x1) / dt1 - (x3 - x1) / (dt1 + dt2) + (x3 - x2) / dt2) * dt1;
    return {x1, in, 3.0f * (x2 - x1) - 2.0f * in - out, 2.0f * (x1 - x2) + in + out};
}

/// One piece of a smooth curve, from `from` (t = 0) to `to` (t = 1). It also depends on the points before and after. It
/// is a centripetal Catmull-Rom spline, which makes no loops even when the points are unevenly spaced.
class SplinePiece {
public:
    SplinePiece(Vec3 before, Vec3 from, Vec3 to, Vec3 after);
    Vec3 At(float t) const { return p[0] + (p[1] + (p[2] + p[3] * t) * t) * t; }
    /// Direction and speed, in metres for the whole piece.
    Vec3 SpeedAt(float t) const { return p[1] + (2.0f * p[2] + 3.0f * p[3] * t) * t; }
    /// The change of the speed (second derivative).
    Vec3 TurnAt(float t) const { return 2.0f * p[2] + 6.0f * p[3] * t; }

private:
    std::array<Vec3, 4> p;
};

/// A smooth curve through points. Places on it are given by their distance from its start, in metres along the curve.
class Spline {
public:
    Spline() = default;
    /// A closed one leads from the last point back to the first.
    explicit Spline(const std::vector<Vec3>& points, bool isClosed = false);

    float Length() const { return distances.empty() ? 0 : distances.back(); }
    /// The place at that distance. Before the start it is the start, after the end the end.
    Vec3 At(float distance) const;
    /// The curve's direction at that distance, of length 1; zero for a single point.
    Vec3 Tangent(float distance) const;

private:
    struct Place {
        size_t piece = 0;
        float t = 0;
    };
    Place Find(float distance) const;

    static constexpr int STEPS = 16;  // each piece is divided into so many steps to measure its length
    std::vector<SplinePiece> pieces;
    std::vector<float> distances;  // from the start to each step
};

}  // namespace engine
