#pragma once

#include "engine/scene/Component.h"

namespace engine {

class PhysicsBody;

/// Lets an entity fall, roll and be thrown, with all colliders at and below it. While kinematic it
/// goes where it is put, like everything else. Writing its place moves the body, also in mid-air.
class RigidBody final : public Component {
public:
    bool IsKinematic() const { return isKinematic; }
    /// A body that becomes kinematic stops; let go again it starts from rest.
    void SetKinematic(bool on);

    // A kinematic body has no velocity and takes neither force nor impulse.

    Vec3 Velocity() const;
    void SetVelocity(Vec3 metresPerSecond);
    /// Radians a second about each axis.
    Vec3 AngularVelocity() const;
    void SetAngularVelocity(Vec3 radiansPerSecond);
    /// Works through the next physics step.
    void AddForce(Vec3 newtons);
    void AddTorque(Vec3 newtonMetres);
    /// Changes the speed at once, by impulse / mass.
    void AddImpulse(Vec3 newtonSeconds);
    void AddImpulseAt(Vec3 newtonSeconds, Vec3 worldPoint);

    float Mass() const { return mass; }
    void SetMass(float kilograms);
    bool UsesGravity() const { return useGravity; }
    void SetGravity(bool on);
    /// The part of its speed that it loses in a second.
    void SetDrag(float linear, float angular);
    /// A continuous body does not pass through thin things, however fast it is.
    bool IsContinuous() const { return continuous; }
    void SetContinuous(bool on);

    bool IsSleeping() const;
    void WakeUp();
    Vec3 CenterOfMass() const;

    void OnEnabled() override;
    void OnDisabled() override;
    ~RigidBody() override;
    void Check(ContentCheck& check) const override;

private:
    friend class PhysicsScene;
    friend class Collider;
    void FollowEntity();
    void TakeColliders();

    // Set in the scene.
    bool isKinematic = false;
    bool useGravity = true;
    bool continuous = false;
    float mass = 1;
    float drag = 0;
    float angularDrag = 0.05f;
    float friction = 0.7f;
    float bounciness = 0;  // 0 stops where it lands, 1 comes back as high

    PhysicsBody* body = nullptr;
    uint32_t placeSeen = 0;  // the entity's place version when body and entity last agreed

public:
    FIELDS(isKinematic, useGravity, continuous, mass, drag, angularDrag, friction, bounciness)
};

}  // namespace engine
