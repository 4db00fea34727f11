#pragma once
// Bullet as this folder uses it; included by its sources only.

#include <btBulletDynamicsCommon.h>

#include "engine/core/Recycled.h"
#include "engine/physics/PhysicsBody.h"

namespace engine {

inline btVector3 ToBullet(Vec3 v) { return {v.x, v.y, v.z}; }
inline btQuaternion ToBullet(Quat q) { return {q.x, q.y, q.z, q.w}; }
inline Vec3 FromBullet(const btVector3& v) { return {v.x(), v.y(), v.z()}; }
inline Quat FromBullet(const btQuaternion& q) { return {q.w(), q.x(), q.y(), q.z()}; }
btTransform PlaceOf(const Solid& solid);
std::unique_ptr<btCollisionShape> MakeBulletShape(const Solid& solid);

/// The Bullet object for a solid that does not fall by itself, so that falling bodies bump into it.
struct PhysicsShape::Obstacle : Recycled {
    std::unique_ptr<btCollisionShape> shape;
    btCollisionObject object;
};

struct PhysicsBody::Simulated {
    btCompoundShape compound;
    std::vector<std::unique_ptr<btCollisionShape>> parts;
    std::vector<PhysicsShape*> partShapes;
    std::unique_ptr<btRigidBody> body;
};

struct PhysicsWorld::Simulation {
    /// Skips pairs in which neither thing falls, because neither can push the other.
    struct PairFilter final : btOverlapFilterCallback {
        bool needBroadphaseCollision(btBroadphaseProxy* a, btBroadphaseProxy* b) const override;
    };
    struct LayerDispatcher final : btCollisionDispatcher {
        LayerDispatcher(btCollisionConfiguration* configuration, const PhysicsWorld& world)
            : btCollisionDispatcher(configuration), world(world) {}
        bool needsCollision(const btCollisionObject* a, const btCollisionObject* b) override;
        const PhysicsWorld& world;
    };

    explicit Simulation(const PhysicsWorld& world);
    /// The layers of an object as a bit mask. A body is on the layers of all its solid parts.
    static uint32_t LayersOf(const btCollisionObject* object);

    btDefaultCollisionConfiguration configuration;
    LayerDispatcher dispatcher;
    btDbvtBroadphase broadphase;
    btSequentialImpulseConstraintSolver solver;
    PairFilter pairFilter;
    btDiscreteDynamicsWorld world;
};

/// The body behind an object of the simulation; null for obstacles.
inline PhysicsBody* BodyOf(const btCollisionObject* object) {
    return object->getInternalType() == btCollisionObject::CO_RIGID_BODY
               ? static_cast<PhysicsBody*>(object->getUserPointer())
               : nullptr;
}

}  // namespace engine
