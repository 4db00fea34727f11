/*
 * Works out the blends, angles, steps and rotations as free functions that keep no state. Input
 * without a direction, such as a zero vector, gets a fixed answer instead of a division by zero:
 * the normalising helpers return zero or NO_TURN, and the functions that build rotations test for
 * that result. TurnTowards measures the way with DegreesBetween and then blends by the share of it
 * that is allowed.
 */
#include "engine/core/Math.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

namespace engine {

// The usual quaternion product turns counter-clockwise in a right-handed space; read in our
// left-handed one the same formulas turn about y from +z towards +x, which is what we want.

Color Blend(const Color& from, const Color& to, float factor) {
    const float f = Clamp01(factor);
    return {from.r + (to.r - from.r) * f, from.g + (to.g - from.g) * f, from.b + (to.b - from.b) * f,
            from.a + (to.a - from.a) * f};
}

std::string HexOf(const Color& color) {
    // Adding 0.5 before the cut to int rounds to the nearest step: 0.5 gives 127.5 + 0.5 = 128,
    // written as 80.
    const auto byte = [](float value) { return int(Clamp01(value) * 255 + 0.5f); };
    char text[16];
    std::snprintf(text, sizeof text, "#%02X%02X%02X%02X", byte(color.r), byte(color.g), byte(color.b), byte(color.a));
    return text;
}

static Quat SafeNormalized(Quat q) {
    const float length = std::sqrt(glm::dot(q, q));
    return length > 1e-9f ? q * (1.0f / length) : NO_TURN;
}

Quat BlendTurn(Quat from, Quat to, float factor) {
    const float f = Clamp01(factor);
    // A quaternion and its negative are the same turn; a negative dot product means that the
    // negative one is nearer.
    if (glm::dot(from, to) < 0) to = -to;
    return SafeNormalized(from * (1 - f) + to * f);
}

Quat BlendTurnSpherical(Quat from, Quat to, float factor) {
    return SafeNormalized(glm::slerp(from, to, Clamp01(factor)));
}

float DegreesBetween(Quat a, Quat b) {
    const float dot = std::min(std::abs(glm::dot(a, b)), 1.0f);
    // Near 1 the result of acos is mostly rounding error, so turns less than about 0.16 degrees
    // apart count as equal.
    return dot > 0.999999f ? 0 : glm::degrees(2 * std::acos(dot));
}

Quat TurnTowards(Quat from, Quat to, float maxDegrees) {
    const float angle = DegreesBetween(from, to);
    // With 90 degrees to go and 30 allowed, the factor is 1/3. The test for 0 prevents a division
    // by zero when maxDegrees is negative.
    return angle <= maxDegrees || angle == 0 ? to : BlendTurnSpherical(from, to, maxDegrees / angle);
}

float DegreesBetween(Vec3 a, Vec3 b) {
    const float lengths = std::sqrt(glm::dot(a, a) * glm::dot(b, b));
    return lengths < 1e-15f ? 0 : glm::degrees(std::acos(std::clamp(glm::dot(a, b) / lengths, -1.0f, 1.0f)));
}

float SignedDegrees(Vec3 from, Vec3 to, Vec3 axis) {
    const float angle = DegreesBetween(from, to);
    // The cross product points along the axis for a positive turn: FORWARD to RIGHT about UP gives
    // +90.
    return glm::dot(axis, glm::cross(from, to)) < 0 ? -angle : angle;
}

float DeltaAngle(float fromDegrees, float toDegrees) {
    // From 350 to 10 the difference is -340, which becomes 20. From 0 to 540 it becomes -180,
    // which the next line reports as 180.
    const float delta = std::remainder(toDegrees - fromDegrees, 360.0f);
    return delta == -180 ? 180 : delta;
}

Vec3 Normalized(Vec3 v) {
    const float length = glm::length(v);
    return length < 1e-5f ? Vec3(0) : v / length;
}

Vec2 Normalized(Vec2 v) {
    const float length = glm::length(v);
    return length < 1e-5f ? Vec2(0) : v / length;
}

Vec3 MoveTowards(Vec3 from, Vec3 to, float maxDistance) {
    const Vec3 way = to - from;
    const float distance = glm::length(way);
    return distance <= maxDistance || distance < 1e-9f ? to : from + way * (maxDistance / distance);
}

float MoveTowards(float from, float to, float maxDelta) {
    return std::abs(to - from) <= maxDelta ? to : from + std::copysign(maxDelta, to - from);
}

Quat FromAxis(Vec3 axis, float degrees) {
    axis = Normalized(axis);
    return axis == Vec3(0) ? NO_TURN : glm::angleAxis(glm::radians(degrees), axis);
}

Quat FromEuler(Vec3 degrees) {
    // The product of the three turns, without the many terms that are zero.
    const Vec3 half = glm::radians(degrees) * 0.5f, s = glm::sin(half), c = glm::cos(half);
    // The turn about y times the turn about x, with w first. The z turn is multiplied on the right
    // below, so it acts on a vector first.
    const Quat yx(c.y * c.x, c.y * s.x, s.y * c.x, -(s.y * s.x));
    return {yx.w * c.z - yx.z * s.z, yx.x * c.z + yx.y * s.z, yx.y * c.z - yx.x * s.z, yx.w * s.z + yx.z * c.z};
}

Vec3 ToEuler(Quat turn) {
    const glm::mat3 m = glm::mat3_cast(turn);  // columns: right, up, forward
    const float sinX = std::clamp(-m[2].y, -1.0f, 1.0f);
    // Within about 0.26 degrees of vertical, z is given as 0 and y takes the whole turn.
    if (std::abs(sinX) > 0.99999f)  // looking straight up or down: y and z turn about the same axis
        return {glm::degrees(std::asin(sinX)), glm::degrees(std::atan2(-m[0].z, m[0].x)), 0};
    return {glm::degrees(std::asin(sinX)), glm::degrees(std::atan2(m[2].x, m[2].z)),
            glm::degrees(std::atan2(m[0].y, m[1].y))};
}

Quat TurnOf(const Mat4& matrix) {
    // Dividing each column by its own length removes the scale, which quat_cast would otherwise
    // misread as part of the rotation.
    const Vec3 x = Normalized(Vec3(matrix[0])), y = Normalized(Vec3(matrix[1])), z = Normalized(Vec3(matrix[2]));
    if (x == Vec3(0) || y == Vec3(0) || z == Vec3(0)) return NO_TURN;
    return glm::normalize(glm::quat_cast(glm::mat3(x, y, z)));
}

Quat LookRotation(Vec3 forward, Vec3 up) {
    forward = Normalized(forward);
    if (forward == Vec3(0)) return NO_TURN;
    Vec3 right = Normalized(glm::cross(up, forward));
    // The cross product vanishes when `up` is zero or parallel to `forward`. The replacement is
    // chosen so that it cannot be parallel as well.
    if (right == Vec3(0)) right = Normalized(glm::cross(std::abs(forward.y) > 0.9f ? FORWARD : UP, forward));
    return glm::quat_cast(glm::mat3(right, glm::cross(forward, right), forward));
}

}  // namespace engine
