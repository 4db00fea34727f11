#pragma once

#include "engine/scene/Component.h"

namespace engine {

class PhysicsBody;

/// Lets an entity fall, roll and be thrown, together with all colliders on it and below it. A kinematic body does not:
/// it stays where the game puts it. Setting the entity's place always moves the body, also in mid-air.
class RigidBody final : public Component {
public:
    bool IsKinematic() const { return isKinematic; }
    /// A body that becomes kinematic loses its speed, and is at rest when it is no longer kinematic.
    void SetKinematic(bool on);

    // A kinematic body has no velocity and takes no impulse.

    Vec3 Velocity() const;
    void SetVelocity(Vec3 metresPerSecond);
    /// Radians a second about each axis.
    void SetAngularVelocity(Vec3 radiansPerSecond);
    /// Changes the speed at once, by impulse / mass.
    void AddImpulse(Vec3 newtonSeconds);

    /// A continuous body does not pass through thin things, however fast it is.
    void SetContinuous(bool on);

    bool IsSleeping() const;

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
    float bounciness = 0;  // 0: it does not bounce; 1: it bounces as high as it fell

    PhysicsBody* body = nullptr;
    uint32_t placeSeen = 0;  // the entity's place version when body and entity last agreed

public:
    FIELDS(isKinematic, useGravity, continuous, mass, drag, angularDrag, friction, bounciness)
};

}  // namespace engine
