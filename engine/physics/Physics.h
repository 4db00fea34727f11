#pragma once
// Questions about the solid world, and what components hear from it.
//
//     CastHit hit;
//     if (Physics::RayCast(eye, forward, 5, hit, Layers::Mask({"Items"}))) ...
//
//     std::array<CastHit, 100> hits;  // kept by the caller, so nothing is allocated
//     const int count = Physics::SphereCast(eye, 0.2f, forward, 5, hits, layers, Triggers::Include);
//
// Answers are always up to date: moves, new parents, layers and switches count from the next call on.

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

    // Casts write all hits into the caller's buffer, nearest first, and return their number. When there are too many,
    // the nearest are kept. With a single hit in place of a buffer, they return whether there is any. The direction may
    // have any length; with a zero vector there are no hits.

    /// Never reports a collider that it starts in.
    static int RayCast(Vec3 from, Vec3 direction, float maxDistance, std::span<CastHit> hits,
                       uint32_t layers = Layers::ALL, Triggers triggers = Triggers::Ignore);
    static bool RayCast(Vec3 from, Vec3 direction, float maxDistance, CastHit& nearest, uint32_t layers = Layers::ALL,
                        Triggers triggers = Triggers::Ignore);
    static int SphereCast(Vec3 from, float radius, Vec3 direction, float maxDistance, std::span<CastHit> hits,
                          uint32_t layers = Layers::ALL, Triggers triggers = Triggers::Ignore);
    static bool SphereCast(Vec3 from, float radius, Vec3 direction, float maxDistance, CastHit& nearest,
                           uint32_t layers = Layers::ALL, Triggers triggers = Triggers::Ignore);

    /// Sets whether things on the two layers block each other and notice each other's triggers. At first all layers do.
    /// Casts ignore this.
    static void SetLayersCollide(int a, int b, bool collide);
    static void SetLayersCollide(std::string_view a, std::string_view b, bool collide);
    static bool LayersCollide(int a, int b);
};

/// For components that want to know when a collider meets a trigger. The component may be on the entity of the trigger,
/// of the other collider, or of the body that either belongs to. At least one of the two must have a CharacterBody or a
/// RigidBody. Called after each physics step.
struct ITriggerListener {
    virtual ~ITriggerListener() = default;
    virtual void OnTriggerEnter(Collider& /*other*/) {}
    /// Also called when one of the two is switched off, but not when one is destroyed.
    virtual void OnTriggerLeave(Collider& /*other*/) {}
};

/// For the few components that also want to be called in every later step while the two still touch.
struct ITriggerStayListener {
    virtual ~ITriggerStayListener() = default;
    virtual void OnTriggerStay(Collider& other) = 0;
};

struct Collision {
    Ref<Collider> own;
    Ref<Collider> other;
    Vec3 point{0};
    Vec3 normal{0};            // away from the other
    Vec3 relativeVelocity{0};  // of the own body relative to the other, just before the touch
};

/// For components that want to know when their falling body begins to touch something solid, or when a falling body
/// begins to touch them.
struct ICollisionListener {
    virtual ~ICollisionListener() = default;
    virtual void OnCollisionEnter(const Collision& collision) = 0;
};

}  // namespace engine
