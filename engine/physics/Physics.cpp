/*
 * Turns questions from components into casts in the physics world and its raw hits into colliders
 * and entities. Casts go through World(), which first takes over the moves of entities. The layer
 * rules do not depend on places, so they use WorldAsIs().
 */
#include "engine/physics/Physics.h"

#include "engine/physics/PhysicsScene.h"
#include "engine/scene/Entity.h"

namespace engine {

namespace {

// Lends out one buffer per type that grows but never shrinks, so repeated casts of the same size
// allocate nothing. The next call for that type hands out the same room, so the contents must be
// used before then.
template <class T> std::span<T> Scratch(size_t size) {
    static std::vector<T> room;
    if (room.size() < size) room.resize(size);
    return {room.data(), size};
}

// `count` must not exceed the size of either span; the callers give both the same size.
int GiveHits(std::span<const ShapeHit> found, int count, std::span<CastHit> hits) {
    for (size_t i = 0; i < size_t(count); ++i) {
        Collider* collider = found[i].shape->owner;
        const SolidHit& at = found[i].at;
        hits[i] = {collider, &collider->GetEntity(), at.point, at.normal, at.distance};
    }
    return count;
}

}  // namespace

int Physics::RayCast(Vec3 from, Vec3 direction, float maxDistance, std::span<CastHit> hits, uint32_t layers,
                     Triggers triggers) {
    // With a unit direction, distances are in world units: direction (0, 0, 10) with maxDistance 5
    // reaches 5 units, not 50.
    const Vec3 unit = Normalized(direction);
    if (unit == Vec3(0)) return 0;
    const std::span<ShapeHit> found = Scratch<ShapeHit>(hits.size());
    const ShapeFilter filter{layers, triggers == Triggers::Include};
    return GiveHits(found, PhysicsScene::World().RayCast(from, unit, maxDistance, filter, found), hits);
}

bool Physics::RayCast(Vec3 from, Vec3 direction, float maxDistance, CastHit& nearest, uint32_t layers,
                      Triggers triggers) {
    // A buffer of one keeps just the nearest hit. Without a hit, `nearest` stays as the caller
    // left it.
    return RayCast(from, direction, maxDistance, std::span(&nearest, 1), layers, triggers) > 0;
}

int Physics::SphereCast(Vec3 from, float radius, Vec3 direction, float maxDistance, std::span<CastHit> hits,
                        uint32_t layers, Triggers triggers) {
    const Vec3 unit = Normalized(direction);
    if (unit == Vec3(0)) return 0;
    const std::span<ShapeHit> found = Scratch<ShapeHit>(hits.size());
    const ShapeFilter filter{layers, triggers == Triggers::Include};
    return GiveHits(found, PhysicsScene::World().SphereCast(from, radius, unit, maxDistance, filter, found), hits);
}

bool Physics::SphereCast(Vec3 from, float radius, Vec3 direction, float maxDistance, CastHit& nearest, uint32_t layers,
                         Triggers triggers) {
    return SphereCast(from, radius, direction, maxDistance, std::span(&nearest, 1), layers, triggers) > 0;
}

void Physics::SetLayersCollide(int a, int b, bool collide) {
    PhysicsScene::WorldAsIs().SetLayersCollide(a, b, collide);
}

void Physics::SetLayersCollide(std::string_view a, std::string_view b, bool collide) {
    SetLayersCollide(Layers::Index(a), Layers::Index(b), collide);
}

bool Physics::LayersCollide(int a, int b) { return PhysicsScene::WorldAsIs().LayersCollide(a, b); }

}  // namespace engine
