#pragma once
#include <vector>

#include "engine/core/Math.h"

namespace engine {

/// One piece of a smooth curve, from `from` (0) to `to` (1), given the points before and after it. Centripetal: it
/// neither overshoots nor loops, however unevenly the points stand.
class SplinePiece {
public:
    SplinePiece(Vec3 before, Vec3 from, Vec3 to, Vec3 after);
    Vec3 At(float t) const { return start + (a + (b + c * t) * t) * t; }
    /// Direction and speed, in metres for the whole piece.
    Vec3 SpeedAt(float t) const { return a + (2.0f * b + 3.0f * c * t) * t; }
    /// How the speed changes.
    Vec3 TurnAt(float t) const { return 2.0f * b + 6.0f * c * t; }

private:
    Vec3 start, a, b, c;
};

/// A smooth curve through points, asked by the way along it in metres.
class Spline {
public:
    Spline() = default;
    /// A closed one leads from the last point back to the first.
    explicit Spline(const std::vector<Vec3>& points, bool isClosed = false);

    float Length() const { return distances.empty() ? 0 : distances.back(); }
    /// Before its start and after its end it stays there.
    Vec3 At(float distance) const;
    /// Where it leads there, of length 1; zero for a single point.
    Vec3 Tangent(float distance) const;

private:
    struct Place {
        size_t piece = 0;
        float t = 0;
    };
    Place Find(float distance) const;

    static constexpr int STEPS = 16;  // per piece, in which its length is measured
    std::vector<SplinePiece> pieces;
    std::vector<float> distances;  // from the start to each step
};

}  // namespace engine
