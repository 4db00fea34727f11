#pragma once
// Left-handed space: +x right, +y up, +z forward; a positive turn about y turns forward towards
// right. Angles in content and in Euler values are degrees, applied z, then x, then y.

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>
#include <string>

namespace engine {

using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Vec4 = glm::vec4;
using Quat = glm::quat;
using Mat4 = glm::mat4;

/// Channels from 0 to 1 in sRGB, as written in content; the renderer converts them to linear light.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;
    bool operator==(const Color&) const = default;
};

inline const Vec3 RIGHT{1, 0, 0};
inline const Vec3 UP{0, 1, 0};
inline const Vec3 FORWARD{0, 0, 1};
inline const Quat NO_TURN{1, 0, 0, 0};

inline float Clamp01(float value) { return value < 0 ? 0 : value > 1 ? 1 : value; }

/// Blends clamp their factor to 0..1.
template <class T> T Blend(const T& from, const T& to, float factor) { return from + (to - from) * Clamp01(factor); }
Color Blend(const Color& from, const Color& to, float factor);
/// "#RRGGBBAA", as content and marks in texts write it.
std::string HexOf(const Color& color);

/// Takes the shorter way round. It is a normalised linear blend, not a spherical one; most turns in the game are tuned
/// for that.
Quat BlendTurn(Quat from, Quat to, float factor);
Quat BlendTurnSpherical(Quat from, Quat to, float factor);
Quat TurnTowards(Quat from, Quat to, float maxDegrees);
float DegreesBetween(Quat a, Quat b);
float DegreesBetween(Vec3 a, Vec3 b);
/// The angle from one direction to the other about `axis`, from -180 to 180.
float SignedDegrees(Vec3 from, Vec3 to, Vec3 axis);
/// The shortest way from one angle to another, from -180 to 180.
float DeltaAngle(float fromDegrees, float toDegrees);

/// The vector without its vertical part.
inline Vec3 AlongGround(Vec3 way) { return {way.x, 0, way.z}; }
/// A place on the arc of a leap or throw. `height` is how far its top rises above the straight line; `share` is how
/// much of the way is done, 0 to 1.
inline Vec3 AlongArc(Vec3 from, Vec3 to, float height, float share) {
    return from + (to - from) * share + Vec3(0, 4 * height * share * (1 - share), 0);
}
/// A vector shorter than 1e-5 gives zero.
Vec3 Normalized(Vec3 v);
Vec2 Normalized(Vec2 v);
Vec3 MoveTowards(Vec3 from, Vec3 to, float maxDistance);
float MoveTowards(float from, float to, float maxDelta);

/// The rotation about z, then x, then y.
Quat FromEuler(Vec3 degrees);
Vec3 ToEuler(Quat turn);
Quat FromAxis(Vec3 axis, float degrees);
/// The rotation in a matrix that may also scale. A matrix with a scale of zero gives no rotation.
Quat TurnOf(const Mat4& matrix);
/// Turns FORWARD to `forward`. A zero vector gives no rotation.
Quat LookRotation(Vec3 forward, Vec3 up = UP);

}  // namespace engine
