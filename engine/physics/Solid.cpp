#include "engine/physics/Solid.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine {

namespace {

/// The share of the line from `start` to `start + line` (0 to 1) at which it is closest to a box round the origin with
/// half size `half`. The slope of the squared distance is piecewise linear and never falls. So it is enough to find the
/// piece in which the slope becomes 0; there the result is exact.
float ClosestOnLine(Vec3 start, Vec3 line, Vec3 half) {
    const auto slopeAt = [&](float s) {
        const Vec3 point = start + line * s;
        return glm::dot(point - glm::clamp(point, -half, half), line);
    };
    float low = 0, high = 1;
    float lowSlope = slopeAt(0), highSlope = slopeAt(1);
    if (lowSlope >= 0) return 0;
    if (highSlope <= 0) return 1;
    for (int axis = 0; axis < 3; ++axis) {
        if (std::abs(line[axis]) < 1e-9f) continue;
        for (const float face : {-half[axis], half[axis]}) {
            const float kink = (face - start[axis]) / line[axis];
            if (kink <= low || kink >= high) continue;
            const float slope = slopeAt(kink);
            if (slope < 0) {
                low = kink;
                lowSlope = slope;
            } else {
                high = kink;
                highSlope = slope;
            }
        }
    }
    return highSlope > lowSlope ? low - lowSlope * (high - low) / (highSlope - lowSlope) : low;
}

/// Separating axis test: two boxes are apart when there is a gap between them along the normal of a face or along the
/// cross product of two edges.
bool BoxesOverlap(const Solid& a, const Solid& b) {
    const Vec3 between = b.center - a.center;
    const auto separates = [&](Vec3 axis) {
        float reach = 0;
        for (int i = 0; i < 3; ++i)
            reach += std::abs(glm::dot(a.axes[i], axis)) * a.half[i] + std::abs(glm::dot(b.axes[i], axis)) * b.half[i];
        return std::abs(glm::dot(between, axis)) > reach;
    };
    for (int i = 0; i < 3; ++i)
        if (separates(a.axes[i]) || separates(b.axes[i])) return false;
    for (int i = 0; i < 3; ++i)
        for (int j = 0; j < 3; ++j) {
            const Vec3 across = glm::cross(a.axes[i], b.axes[j]);
            if (glm::dot(across, across) > 1e-8f && separates(across)) return false;
        }
    return true;
}

}  // namespace

Solid Solid::Box(const Pose& pose, Vec3 size) {
    return {pose.position, glm::mat3_cast(pose.rotation), glm::abs(size) * 0.5f, 0};
}

Solid Solid::Sphere(Vec3 center, float radius) { return {center, glm::mat3(1), Vec3(0), std::abs(radius)}; }

Solid Solid::Capsule(Vec3 center, Vec3 along, float height, float radius) {
    const Vec3 up = glm::dot(along, along) > 1e-12f ? glm::normalize(along) : UP;
    const Vec3 side = glm::normalize(glm::cross(up, std::abs(up.x) < 0.9f ? RIGHT : FORWARD));
    return {center, glm::mat3(side, up, glm::cross(side, up)), Vec3(0, std::max(0.0f, height * 0.5f - radius), 0),
            radius};
}

Bounds Solid::WorldBounds() const {
    const Vec3 reach = glm::abs(axes[0]) * half.x + glm::abs(axes[1]) * half.y + glm::abs(axes[2]) * half.z + radius;
    return {center - reach, center + reach};
}

float Solid::Volume() const {
    const Vec3 size = half * 2.0f;
    return size.x * size.y * size.z + 2 * radius * (size.x * size.y + size.y * size.z + size.z * size.x) +
           3.1415927f * radius * radius * (size.x + size.y + size.z) + 4.1887902f * radius * radius * radius;
}

Vec3 Solid::ClosestPoint(Vec3 point) const {
    const Vec3 local = ToBox(point);
    const Vec3 onBox = glm::clamp(local, -half, half);
    const Vec3 away = local - onBox;
    const float distance = glm::length(away);
    if (distance <= radius) return point;
    return center + axes * (onBox + away * (radius / distance));
}

Solid::Gap Solid::GapTo(Vec3 start, Vec3 line) const {
    const Vec3 localStart = ToBox(start);
    const Vec3 localLine = line * axes;
    const Vec3 onLine = localStart + localLine * ClosestOnLine(localStart, localLine, half);
    const Vec3 onBox = glm::clamp(onLine, -half, half);
    const Vec3 away = onLine - onBox;
    const float distance = glm::length(away);
    return {distance, distance > 1e-7f ? axes * (away / distance) : Vec3(0), center + axes * onBox};
}

bool Solid::Overlaps(const Solid& other) const {
    if (radius == 0 && other.radius == 0) return BoxesOverlap(*this, other);
    // At least one of the two is a sphere or capsule, whose box is a point or a line.
    const Solid& round = radius > 0 ? *this : other;
    const Solid& any = radius > 0 ? other : *this;
    const Vec3 along = round.axes[1] * round.half.y;
    return any.GapTo(round.center - along, along * 2.0f).distance <= round.radius + any.radius;
}

// When one of two convex things moves straight on, the distance between them is a convex function of the way. So steps
// along its tangent never go past the first touch, and once the distance grows there will be no touch.
bool Solid::Sweep(Vec3 start, Vec3 line, float sum, Vec3 direction, float maxDistance, SolidHit& hit) const {
    float way = 0;
    for (int round = 0; round < 48; ++round) {
        const Gap gap = GapTo(start + direction * way, line);
        const float left = gap.distance - sum;
        if (left <= 1e-5f) {
            hit = {way, gap.onBox + gap.normal * radius, gap.normal};
            return true;
        }
        const float approach = -glm::dot(gap.normal, direction);
        if (approach <= 1e-6f) return false;
        way += left / approach;
        if (way > maxDistance) return false;
    }
    // Only a ball that just grazes the solid needs so many steps.
    const Gap gap = GapTo(start + direction * way, line);
    hit = {way, gap.onBox + gap.normal * radius, gap.normal};
    return gap.distance <= sum + 1e-3f;
}

bool Solid::RayCast(Vec3 from, Vec3 direction, float maxDistance, SolidHit& hit) const {
    if (radius > 0) {
        if (GapTo(from, Vec3(0)).distance <= radius) return false;
        return Sweep(from, Vec3(0), radius, direction, maxDistance, hit);
    }
    const Vec3 start = ToBox(from), way = direction * axes;
    float enter = -1, leave = maxDistance;
    int face = -1;
    for (int axis = 0; axis < 3; ++axis) {
        if (std::abs(way[axis]) < 1e-9f) {
            if (std::abs(start[axis]) > half[axis]) return false;
            continue;
        }
        float in = (-half[axis] - start[axis]) / way[axis], out = (half[axis] - start[axis]) / way[axis];
        if (in > out) std::swap(in, out);
        if (in > enter) {
            enter = in;
            face = axis;
        }
        leave = std::min(leave, out);
        if (enter > leave) return false;
    }
    if (face < 0 || enter < 0) return false;
    hit = {enter, from + direction * enter, way[face] > 0 ? -axes[face] : axes[face]};
    return true;
}

bool Solid::SphereCast(Vec3 from, float ballRadius, Vec3 direction, float maxDistance, SolidHit& hit) const {
    if (!Sweep(from, Vec3(0), radius + ballRadius, direction, maxDistance, hit)) return false;
    if (hit.distance <= 0) {
        // They overlap from the start, so there is no first touch. Use the point closest to the ball's middle.
        hit.distance = 0;
        hit.point = ClosestPoint(from);
        if (hit.normal == Vec3(0)) hit.normal = -direction;
    }
    return true;
}

bool Solid::BlocksCapsule(Vec3 foot, float length, float capsuleRadius, Vec3 direction, float maxDistance,
                          SolidHit& hit) const {
    const Vec3 line(0, length, 0);
    const Gap gap = GapTo(foot, line);
    const bool touches = gap.distance <= radius + capsuleRadius + 1e-5f;
    // A capsule that is already inside may move in any direction, or it could never get out.
    if (touches && (gap.normal == Vec3(0) || glm::dot(gap.normal, direction) > -1e-3f)) return false;
    return Sweep(foot, line, radius + capsuleRadius, direction, maxDistance, hit);
}

Vec3 Solid::PushOut(Vec3 foot, float length, float capsuleRadius) const {
    const Vec3 line(0, length, 0);
    const Gap gap = GapTo(foot, line);
    const float sum = radius + capsuleRadius;
    if (gap.distance >= sum) return Vec3(0);
    if (gap.normal != Vec3(0)) return gap.normal * (sum - gap.distance);

    // The capsule's line runs through the box: out through the nearest face.
    const Vec3 a = ToBox(foot), b = ToBox(foot + line);
    const Vec3 low = glm::min(a, b), high = glm::max(a, b);
    float shortest = 1e9f;
    Vec3 way(0);
    for (int axis = 0; axis < 3; ++axis) {
        const float up = half[axis] - low[axis], down = high[axis] + half[axis];
        if (up < shortest) {
            shortest = up;
            way = axes[axis] * (up + sum);
        }
        if (down < shortest) {
            shortest = down;
            way = axes[axis] * -(down + sum);
        }
    }
    return way;
}

}  // namespace engine
