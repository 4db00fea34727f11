#pragma once

#include <memory>
#include <vector>

#include "engine/physics/PhysicsWorld.h"

namespace engine {

class RigidBody;

/// A body that falls, rolls and is thrown, or, while kinematic, goes where it is put.
class PhysicsBody {
public:
    PhysicsBody(PhysicsWorld& world, const Pose& pose);
    ~PhysicsBody();

    /// The pose of the thing that the body belongs to, not of its centre of mass.
    const Pose& GetPose() const { return pose; }
    void SetPose(const Pose& pose);

    bool IsKinematic() const { return kinematic; }
    void SetKinematic(bool on);
    void SetMass(float kilograms);
    void SetGravity(bool on);
    /// The part of its speed that it loses in a second.
    void SetDrag(float linear, float angular);
    void SetSurface(float friction, float bounciness);
    /// Continuous: a fast body does not pass through thin things.
    void SetContinuous(bool on);

    /// The velocity of the centre of mass. A kinematic body has none, and setting it does nothing.
    Vec3 Velocity() const;
    void SetVelocity(Vec3 velocity);
    /// Radians a second about each axis.
    Vec3 AngularVelocity() const;
    void SetAngularVelocity(Vec3 velocity);
    Vec3 CenterOfMass() const;

    /// Changes the speed at once, by impulse / mass.
    void AddImpulse(Vec3 newtonSeconds);
    void AddImpulseAt(Vec3 newtonSeconds, Vec3 worldPoint);

    bool IsSleeping() const;
    void WakeUp();

    const std::vector<PhysicsShape*>& Shapes() const { return shapes; }
    RigidBody* owner = nullptr;

private:
    friend class PhysicsWorld;
    struct Simulated;  // the Bullet objects of this body

    void Rebuild();  // after its shapes or kind have changed
    void Reattach(PhysicsShape& shape);
    void ShowPose();     // writes the pose into the simulation
    bool ReadPose();     // from the simulation; false when it has not moved
    void PlaceShapes();  // moves the shapes along with the pose

    PhysicsWorld& world;
    std::unique_ptr<Simulated> simulated;
    std::vector<PhysicsShape*> shapes;
    Pose pose;
    Vec3 centerOfMass{0};  // in the body's own space
    Vec3 centerBefore{0};  // in the world, before the last step
    Vec3 velocityBefore{0};
    Vec3 velocityLost{0};  // taken away by StopAtWalls() since the simulation last moved the body
    float mass = 1;
    float drag = 0, angularDrag = 0.05f;
    float friction = 0.7f, bounciness = 0;
    float sweptRadius = 0;
    bool kinematic = true;
    bool falls = true;
    bool continuous = false;
    bool changed = true;
};

}  // namespace engine
