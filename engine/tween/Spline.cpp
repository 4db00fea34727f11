/*
 * Turns a list of points into cubic pieces and measures each in sixteen straight steps, so that
 * places can be looked up by distance instead of by t. The constructor fills `pieces` first and
 * then the running sums in `distances`. At and Tangent hand a distance to Find, which needs both
 * lists filled, so they return early when there are no pieces.
 */
#include "engine/tween/Spline.h"

#include <algorithm>
#include <cmath>

namespace engine {

SplinePiece::SplinePiece(Vec3 before, Vec3 from, Vec3 to, Vec3 after) {
    const auto spacing = [](Vec3 p, Vec3 q) { return std::sqrt(glm::distance(p, q)); };
    float first = spacing(before, from), own = spacing(from, to), last = spacing(to, after);
    constexpr float same = 0.0001f;
    // The spacings are divisors in SmoothPolynomial, so points that coincide must not give 0.
    if (own < same) own = 1;
    if (first < same) first = own;
    if (last < same) last = own;
    p = SmoothPolynomial(before, from, to, after, first, own, last);
}

Spline::Spline(const std::vector<Vec3>& points, bool isClosed) {
    // Four points make 3 pieces, or 4 when closed. A single point makes one piece that stands
    // still, so At still returns that point.
    const int count = int(points.size()), pieceCount = count < 2 ? count : isClosed ? count : count - 1;
    const auto point = [&](int i) {
        return points[size_t(isClosed ? (i + count) % count : std::clamp(i, 0, count - 1))];
    };
    for (int i = 0; i < pieceCount; ++i) pieces.emplace_back(point(i - 1), point(i), point(i + 1), point(i + 2));
    if (pieces.empty()) return;
    distances.push_back(0);
    for (const SplinePiece& piece : pieces)
        for (int step = 1; step <= STEPS; ++step)
            distances.push_back(distances.back() +
                                glm::distance(piece.At(float(step - 1) / STEPS), piece.At(float(step) / STEPS)));
}

Spline::Place Spline::Find(float distance) const {
    const float wanted = std::clamp(distance, 0.0f, Length());
    // At least 1, because distance 0 finds entry 0 and the entry before is read below. Entry 20
    // means piece 1, from t = 3/16.
    const size_t next =
        std::max<size_t>(1, size_t(std::lower_bound(distances.begin(), distances.end(), wanted) - distances.begin()));
    const float beyond = wanted - distances[next - 1], leg = distances[next] - distances[next - 1];
    const SplinePiece& piece = pieces[(next - 1) / STEPS];
    const float from = float((next - 1) % STEPS) / STEPS;
    float t = from + (leg > 0 ? beyond / leg : 0) / STEPS;
    // Within a step the speed still changes a little.
    const float speed = glm::length(piece.SpeedAt(t));
    if (speed > 1e-4f) t += (beyond - glm::distance(piece.At(from), piece.At(t))) / speed;
    return {(next - 1) / STEPS, std::clamp(t, from, from + 1.0f / STEPS)};
}

Vec3 Spline::At(float distance) const {
    if (pieces.empty()) return Vec3(0);
    const Place place = Find(distance);
    return pieces[place.piece].At(place.t);
}

Vec3 Spline::Tangent(float distance) const {
    if (pieces.empty()) return Vec3(0);
    const Place place = Find(distance);
    return Normalized(pieces[place.piece].SpeedAt(place.t));
}

}  // namespace engine
