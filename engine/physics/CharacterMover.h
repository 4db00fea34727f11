#pragma once

#include "engine/physics/PhysicsWorld.h"

namespace engine {

/// Moves an upright capsule by a displacement: it slides along what it meets, walks up slopes and
/// steps, and stays on the ground when that falls away gently.
class CharacterMover {
public:
    float radius = 0.3f;
    float height = 1.0f;  // both round ends included
    float stepHeight = 0.3f;
    float steepestSlope = 50;  // degrees that it still walks up
    uint32_t ignored = 0;      // layers that do not stop it

    struct Result {
        Vec3 feet{0};
        bool grounded = false;
        bool blocked = false;  // something solid cut the way short
    };

    /// `self` is the walker's own shape: it is ignored as an obstacle, and its layer decides what blocks the way.
    /// `grounded` is the result of the last move, or false when the character jumps off.
    Result Move(PhysicsWorld& world, const PhysicsShape& self, Vec3 feet, Vec3 displacement, bool grounded);
    /// Whether walkable ground lies right under the feet.
    bool IsOnGround(PhysicsWorld& world, const PhysicsShape& self, Vec3 feet);

private:
    struct Way {
        Vec3 feet;
        bool blocked = false;
    };
    void Gather(PhysicsWorld& world, const PhysicsShape& self, Vec3 feet, Vec3 reach);
    bool Sweep(Vec3 feet, Vec3 direction, float distance, SolidHit& hit) const;
    Vec3 LeaveOverlaps(Vec3 feet) const;
    Way Slide(Vec3 feet, Vec3 horizontal, float highestStep) const;
    float Rise(Vec3& feet, float distance) const;
    bool Drop(Vec3& feet, float distance, float highestGround) const;
    bool IsWalkable(const SolidHit& hit, Vec3 feet) const;

    /// Calls visit(solid) for each solid around whose box touches the capsule anywhere on its way.
    template <class Visit> void VisitNear(Vec3 feet, Vec3 way, const Visit& visit) const;

    struct Near {
        const Solid* solid;
        Bounds box;
    };
    std::vector<Near> around;   // what the present move can meet
    std::vector<Solid> others;  // stand-ins for other characters; `around` points to them
};

}  // namespace engine
