#pragma once
// The one shape behind all colliders: a box that is widened by a radius on all sides. For a box the radius is 0, for a
// sphere the box is a point, and for a capsule it is a line. So one exact algorithm serves all three.

#include "engine/core/Math.h"

namespace engine {

struct Bounds {
    Vec3 min{0}, max{0};

    Vec3 Center() const { return (min + max) * 0.5f; }
    Vec3 Size() const { return max - min; }
    /// True also for points on the faces.
    bool Contains(Vec3 point) const {
        return glm::all(glm::greaterThanEqual(point, min)) && glm::all(glm::lessThanEqual(point, max));
    }
    bool Overlaps(const Bounds& other) const {
        return glm::all(glm::lessThanEqual(min, other.max)) && glm::all(glm::greaterThanEqual(max, other.min));
    }
    void Include(Vec3 point) {
        min = glm::min(min, point);
        max = glm::max(max, point);
    }
    void Grow(float by) {
        min -= by;
        max += by;
    }
};

struct Pose {
    Vec3 position{0};
    Quat rotation = NO_TURN;

    Vec3 ToWorld(Vec3 local) const { return position + rotation * local; }
    Vec3 ToLocal(Vec3 world) const { return glm::conjugate(rotation) * (world - position); }
};

/// What a cast finds on one solid.
struct SolidHit {
    float distance = 0;
    Vec3 point{0};
    Vec3 normal{0};
};

struct Solid {
    Vec3 center{0};
    glm::mat3 axes{1};  // columns: the box's own directions in the world
    Vec3 half{0};
    float radius = 0;

    static Solid Box(const Pose& pose, Vec3 size);
    static Solid Sphere(Vec3 center, float radius);
    /// `along` is the direction of its length; `height` includes both round ends.
    static Solid Capsule(Vec3 center, Vec3 along, float height, float radius);

    Bounds WorldBounds() const;
    float Volume() const;

    /// The point of the solid closest to `point`; `point` itself when it lies inside.
    Vec3 ClosestPoint(Vec3 point) const;
    bool Overlaps(const Solid& other) const;
    bool operator==(const Solid&) const = default;

    /// A ray that starts inside finds nothing.
    bool RayCast(Vec3 from, Vec3 direction, float maxDistance, SolidHit& hit) const;
    /// A ball that overlaps at the start hits at distance 0.
    bool SphereCast(Vec3 from, float ballRadius, Vec3 direction, float maxDistance, SolidHit& hit) const;

    // An upright capsule, as characters have: its line goes from `foot` up by `length`.

    /// True when the capsule would move into the solid. A solid that it moves away from or along does not count, even
    /// when they touch.
    bool BlocksCapsule(Vec3 foot, float length, float capsuleRadius, Vec3 direction, float maxDistance,
                       SolidHit& hit) const;
    /// The shortest move that takes the capsule out of the solid; zero when they do not overlap.
    Vec3 PushOut(Vec3 foot, float length, float capsuleRadius) const;

private:
    struct Gap {
        float distance;  // between the line and the box, 0 when they cross
        Vec3 normal;     // in the world, from the box to the line; zero when they cross
        Vec3 onBox;
    };
    Vec3 ToBox(Vec3 world) const { return (world - center) * axes; }
    Gap GapTo(Vec3 start, Vec3 line) const;
    bool Sweep(Vec3 start, Vec3 line, float sum, Vec3 direction, float maxDistance, SolidHit& hit) const;
};

}  // namespace engine
