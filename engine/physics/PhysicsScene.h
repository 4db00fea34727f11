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
    /// Up to date with all entities.
    static PhysicsWorld& World();
    /// As the last question or step left it; for changes that need no other.
    static PhysicsWorld& WorldAsIs();

    static void Step();

    /// The collider has just been put where its entity is.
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
