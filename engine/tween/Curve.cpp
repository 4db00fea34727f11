#include "engine/tween/Curve.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr float HALF_CIRCLE = 3.14159265f;
constexpr float BACK = 1.70158f;  // makes the "Back" eases go 10 % beyond the end

float Bounce(float t) {
    constexpr float HEIGHT = 7.5625f, LENGTH = 2.75f;
    const auto arc = [t](float middle, float low) {
        return HEIGHT * (t - middle / LENGTH) * (t - middle / LENGTH) + low;
    };
    return t < 1 / LENGTH      ? arc(0, 0)
           : t < 2 / LENGTH    ? arc(1.5f, 0.75f)
           : t < 2.5f / LENGTH ? arc(2.25f, 0.9375f)
                               : arc(2.625f, 0.984375f);
}

/// Uses `in` for the first half and its mirror image for the second.
template <class In> float BothWays(float t, In in) { return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2; }

}  // namespace

float Eased(Ease ease, float t) {
    t = Clamp01(t);
    const auto quad = [](float x) { return x * x; };
    const auto cubic = [](float x) { return x * x * x; };
    const auto sine = [](float x) { return 1 - std::cos(x * HALF_CIRCLE / 2); };
    const auto back = [](float x) { return x * x * ((BACK + 1) * x - BACK); };
    switch (ease) {
        case Ease::Linear: return t;
        case Ease::InSine: return sine(t);
        case Ease::OutSine: return 1 - sine(1 - t);
        case Ease::InOutSine: return BothWays(t, sine);
        case Ease::InQuad: return quad(t);
        case Ease::OutQuad: return 1 - quad(1 - t);
        case Ease::InOutQuad: return BothWays(t, quad);
        case Ease::InCubic: return cubic(t);
        case Ease::OutCubic: return 1 - cubic(1 - t);
        case Ease::InOutCubic: return BothWays(t, cubic);
        case Ease::InBack: return back(t);
        case Ease::OutBack: return 1 - back(1 - t);
        case Ease::InOutBack: return BothWays(t, back);
        case Ease::InBounce: return 1 - Bounce(1 - t);
        case Ease::OutBounce: return Bounce(t);
        case Ease::OutElastic:
            return t <= 0   ? 0
                   : t >= 1 ? 1
                            : 1 + std::pow(2.0f, -10 * t) * std::sin((10 * t - 0.75f) * 2 * HALF_CIRCLE / 3);
    }
    return t;
}

float Curve::At(float time) const {
    if (points.empty()) return Eased(ease, time);
    if (time <= points.front().x) return points.front().y;
    if (time >= points.back().x) return points.back().y;
    const auto isBefore = [](float t, Vec2 point) { return t < point.x; };
    const size_t next = size_t(std::upper_bound(points.begin(), points.end(), time, isBefore) - points.begin());
    const Vec2 a = points[next - 1], b = points[next];
    // The slope at a point is that of the line between its neighbours. At a highest or lowest point it is 0, so that
    // the curve does not go beyond it.
    const auto slopeAt = [&](size_t i) {
        if (i == 0 || i + 1 == points.size()) {
            const Vec2 d = i == 0 ? points[1] - points[0] : points[i] - points[i - 1];
            return d.y / d.x;
        }
        const Vec2 before = points[i] - points[i - 1], after = points[i + 1] - points[i];
        return before.y * after.y <= 0 ? 0.0f : (before.y + after.y) / (before.x + after.x);
    };
    const float length = b.x - a.x, t = (time - a.x) / length, t2 = t * t, t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * a.y + (t3 - 2 * t2 + t) * length * slopeAt(next - 1) + (3 * t2 - 2 * t3) * b.y +
           (t3 - t2) * length * slopeAt(next);
}

namespace detail {

void FieldTraits<Curve>::Read(const Node& node, Curve& value, ReadContext& context) {
    value = Curve();
    if (!node.IsList()) return FieldTraits<Ease>::Read(node, value.ease, context);
    TypeOfField<std::vector<Vec2>>()->read(node, &value.points, context);
    for (size_t i = 1; i < value.points.size(); ++i)
        if (value.points[i].x <= value.points[i - 1].x) {
            context.Error(node.line, "the times of a curve's points must grow");
            value.points.clear();
        }
}

Node FieldTraits<Curve>::Write(const Curve& value) {
    return value.points.empty() ? Node(EnumName(value.ease)) : TypeOfField<std::vector<Vec2>>()->write(&value.points);
}

}  // namespace detail

}  // namespace engine
