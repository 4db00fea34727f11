#include "game/Effects/Flights/Bezier.h"

#include <algorithm>

namespace Corvale::Utils {

std::vector<Vec3> Bezier::GetCurved(const std::vector<Vec3>& points, int resolution) {
    if (points.size() < 2) return points;
    // The curve needs a point before the first one; the second point is used for that.
    std::vector<Vec3> control{points[1]};
    control.insert(control.end(), points.begin(), points.end());
    control.push_back(points.back());

    const int steps = resolution * int(control.size()), lastSegment = int(control.size()) - 4;
    std::vector<Vec3> curve;
    for (int i = 0; i <= steps; ++i) {
        const float along = float(control.size() - 3) * float(i) / float(steps);
        const int segment = std::min(int(along), lastSegment);
        const float u = along - float(segment);
        const Vec3* p = &control[size_t(segment)];
        curve.push_back(0.5f *
                        (2.0f * p[1] + (p[2] - p[0]) * u + (2.0f * p[0] - 5.0f * p[1] + 4.0f * p[2] - p[3]) * u * u +
                         (3.0f * p[1] - p[0] - 3.0f * p[2] + p[3]) * u * u * u));
    }
    return curve;
}

std::vector<Vec3> Bezier::GetQuadraticBezier(Vec3 startPoint, Vec3 endPoint, Vec3 offset) {
    return GetQuadraticBezier({startPoint, GetMiddlePoint(startPoint, endPoint) + offset, endPoint});
}

std::vector<Vec3> Bezier::GetQuadraticBezier(const std::vector<Vec3>& points) {
    std::vector<Vec3> curve{points[0]};
    for (int i = 1; i <= MAX_POINT; ++i) {
        const float t = float(i) / MAX_POINT, rest = 1 - t;
        curve.push_back(rest * rest * points[0] + DEGREE_2 * rest * t * points[1] + t * t * points[2]);
    }
    return curve;
}

}  // namespace Corvale::Utils
