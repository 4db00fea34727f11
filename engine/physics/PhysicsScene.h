#pragma once

#include <vector>

#include "engine/physics/Physics.h"
#include "engine/physics/PhysicsWorld.h"

namespace engine {

class RigidBody;

/// Keeps the entities and the physics world in agreement; only for this folder. Places that the game sets reach the
/// physics world before it is next asked something. Where the bodies have moved reaches the entities after each step;
/// then the listeners are called.
class PhysicsScene {
public:
    /// The physics world, after it has been told of all entities that have moved.
    static PhysicsWorld& World();
    /// The physics world without that update; for changes to which the places of other things do not matter.
    static PhysicsWorld& WorldAsIs();

    static void Step();

    /// Notes that the collider's shape now agrees with its entity's place.
    static void Seen(Collider& collider);

private:
    struct Met {
        Touch::Phase phase;
        Ref<const Collider> own;
        Ref<Collider> other;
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
