#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/Reflect.h"

namespace engine {

enum class Ease {
    // clang-format off
    Linear,
    InSine, OutSine, InOutSine,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InBack, OutBack, InOutBack,
    InBounce, OutBounce,
    OutElastic
    // clang-format on
};
DESCRIBE_ENUM(Ease, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic,
              InBack, OutBack, InOutBack, InBounce, OutBounce, OutElastic)
/// The eased value at `share` of the time, 0 to 1. Some eases go below 0 or above 1 on their way.
float Eased(Ease ease, float share);

/// A number that changes over time: an ease by name, or a smooth line through points.
/// In content "OutBack" or [[0, 0], [0.4, 1.2], [1, 1]].
class Curve {
public:
    Curve(Ease ease = Ease::Linear) : ease(ease) {}
    /// Pairs of time and value, in the order of their times.
    explicit Curve(std::vector<Vec2> points) : points(std::move(points)) {}

    /// The value at that time. Before the first point it is that of the first, after the last that of the last.
    float At(float time) const;

    Ease ease = Ease::Linear;  // where there are no points
    std::vector<Vec2> points;
};

namespace detail {
template <> struct FieldTraits<Curve> {
    static constexpr const char* kind = "name of an ease or list of points";
    static void Read(const Node& node, Curve& value, ReadContext& context);
    static Node Write(const Curve& value);
    static void Copy(Curve& to, const Curve& from, const CopyMap&) { to = from; }
};
}  // namespace detail

}  // namespace engine
