#pragma once
// Questions about the solid world, and what components hear from it.
//
//     CastHit hit;
//     if (Physics::RayCast(eye, forward, 5, hit, Layers::Mask({"Items"}))) ...
//
//     std::array<CastHit, 100> hits;  // kept by the caller, so nothing is allocated
//     const int count = Physics::SphereCast(eye, 0.2f, forward, 5, hits, layers, Triggers::Include);
//
// Every change made before a question counts: places, parents, layers, switches.

#include <limits>
#include <span>
#include <string_view>

#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"

namespace engine {

struct CastHit {
    Ref<Collider> collider;
    Ref<Entity> entity;  // the collider's
    Vec3 point{0};
    Vec3 normal{0};
    float distance = 0;  // 0 when a sphere cast overlaps it at the start
};

enum class Triggers { Ignore, Include };

struct Physics {
    static constexpr float GRAVITY = 9.81f;
    static constexpr float ANY_DISTANCE = std::numeric_limits<float>::infinity();

    // Casts put all hits into the caller's buffer, nearest first, and answer their number; a full
    // buffer keeps the nearest. Given one hit instead of a buffer, they answer whether there is any.
    // The direction needs no length; along zero there is nothing.

    /// Never reports a collider that it starts in.
    static int RayCast(Vec3 from, Vec3 direction, float maxDistance, std::span<CastHit> hits,
                       uint32_t layers = Layers::ALL, Triggers triggers = Triggers::Ignore);
    static bool RayCast(Vec3 from, Vec3 direction, float maxDistance, CastHit& nearest, uint32_t layers = Layers::ALL,
                        Triggers triggers = Triggers::Ignore);
    static int SphereCast(Vec3 from, float radius, Vec3 direction, float maxDistance, std::span<CastHit> hits,
                          uint32_t layers = Layers::ALL, Triggers triggers = Triggers::Ignore);
    static bool SphereCast(Vec3 from, float radius, Vec3 direction, float maxDistance, CastHit& nearest,
                           uint32_t layers = Layers::ALL, Triggers triggers = Triggers::Ignore);

    /// Whether things on the two layers bump into each other and notice each other's triggers. All do
    /// until told otherwise. Casts do not care.
    static void SetLayersCollide(int a, int b, bool collide);
    static void SetLayersCollide(std::string_view a, std::string_view b, bool collide);
    static bool LayersCollide(int a, int b);
};

/// For components that want to know who meets a trigger: on the trigger's entity, on the other
/// collider's, and on those of their bodies. At least one of the two must move by a CharacterBody or
/// a RigidBody. Told after each physics step.
struct ITriggerListener {
    virtual ~ITriggerListener() = default;
    virtual void OnTriggerEnter(Collider& /*other*/) {}
    /// In every later step.
    virtual void OnTriggerStay(Collider& /*other*/) {}
    /// Also when either is switched off. What is destroyed leaves silently.
    virtual void OnTriggerLeave(Collider& /*other*/) {}
};

struct Collision {
    Ref<Collider> own;
    Ref<Collider> other;
    Vec3 point{0};
    Vec3 normal{0};            // away from the other
    Vec3 relativeVelocity{0};  // of the own one as seen from the other, just before
};

/// For components that want to know when their falling body, or one that falls on them, begins to
/// touch something solid.
struct ICollisionListener {
    virtual ~ICollisionListener() = default;
    virtual void OnCollisionEnter(const Collision& collision) = 0;
};

}  // namespace engine
