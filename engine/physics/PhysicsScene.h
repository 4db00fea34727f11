#pragma once

#include <vector>

#include "engine/physics/Physics.h"
#include "engine/physics/PhysicsWorld.h"

namespace engine {

class RigidBody;

/// What this folder keeps for itself: it holds entities and the physics world together. Places
/// written by the game reach the bodies before the next question; what the bodies do reaches the
/// entities, and the callbacks, after each step.
class PhysicsScene {
public:
    /// The physics world, after it has been told of all entities that have moved.
    static PhysicsWorld& World();
    /// The physics world without that update, for changes that do not depend on the places of others.
    static PhysicsWorld& WorldAsIs();

    static void Step();

    /// Notes that the collider's shape is where its entity is now.
    static void Seen(Collider& collider);

private:
    struct Met {
        Touch::Phase phase;
        Ref<Collider> a, b;
    };

    void FollowEntities();
    void ShowBodies();
    void TellTouches();
    void TellBumps();

    static PhysicsScene& Get();

    PhysicsWorld world;
    std::vector<Ref<Entity>> moved;
    std::vector<Met> met;
    std::vector<Collision> collisions;
};

}  // namespace engine
