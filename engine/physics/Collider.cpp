/*
 * Ties a component's form to one shape in the physics world. The shape is added when the collider
 * is first enabled, then switched on and off until the collider is destroyed. Place() hands the
 * world the form from WorldSolid(), then attaches the shape to the body that LookAround() finds.
 * Version counters of entity and tree spare both from repeating work when nothing has changed.
 */
#include "engine/physics/Collider.h"

#include <algorithm>

#include "engine/content/Content.h"
#include "engine/physics/Physics.h"
#include "engine/physics/PhysicsScene.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Entity.h"

namespace engine {

REGISTER(Collider)
REGISTER(BoxCollider, Collider)
REGISTER(SphereCollider, Collider)

// ---- what all have in common ----

Collider::~Collider() {
    if (shape) PhysicsScene::WorldAsIs().RemoveShape(shape);
}

void Collider::OnEnabled() {
    PhysicsWorld& world = PhysicsScene::WorldAsIs();
    if (!shape) {
        PhysicsShape description;
        description.liveLayer = &GetEntity().layer;
        description.isCharacter = MovesByItself();
        description.owner = this;
        shape = world.AddShape(description);
    }
    GetEntity().WatchMoves(true);
    world.SetTrigger(*shape, isTrigger);
    Place();
    // Switched on last, when its trigger state, place and body are already right.
    world.SetOn(*shape, true);
}

void Collider::OnDisabled() {
    PhysicsWorld& world = PhysicsScene::WorldAsIs();
    GetEntity().WatchMoves(false);
    world.SetOn(*shape, false);
    // A disabled collider leaves its body, so that the body no longer lists the shape or counts it
    // in its mass centre.
    world.Attach(*shape, nullptr);
}

void Collider::OnDestroyed() {
    if (shape) PhysicsScene::WorldAsIs().RemoveShape(shape);
    shape = nullptr;
}

const Collider::Surroundings& Collider::LookAround() const {
    // The exchange stores the present version and returns the one seen before. When they are
    // equal, the last answer still holds.
    if (std::exchange(around.treeSeen, Entity::TreeVersion()) == Entity::TreeVersion()) return around;
    around.body = nullptr;
    // A collider that moves by itself starts with no entity and so never gets a body. A RigidBody
    // without a physics body is passed over and the search goes on upwards.
    for (Ref<Entity> at = MovesByItself() ? nullptr : EntityRef(); at && !around.body; at = at->Parent())
        if (const Ref<RigidBody> body = at->Get<RigidBody>(); body && body->body) around.body = body;
    const auto hears = [](const Entity& entity) { return entity.FindComponent(castTo<ITriggerStayListener>); };
    around.hearsStay = hears(GetEntity()) || (around.body && hears(around.body->GetEntity()));
    return around;
}

void Collider::FollowEntity() {
    // A shape that is off can wait, because OnEnabled() places it in any case.
    if (shape && shape->IsOn() && placeSeen != GetEntity().PlaceVersion()) Place();
}

void Collider::Place() {
    PhysicsScene::Seen(*this);
    PhysicsWorld& world = PhysicsScene::WorldAsIs();
    const Ref<RigidBody> owner = Body();
    // The form goes first: attaching to a new body works out the place on that body from the
    // shape's solid.
    world.Move(*shape, WorldSolid());
    world.Attach(*shape, owner ? owner->body : nullptr);
}

void Collider::FormChanged() {
    // Forgets the place seen, so that the shape is placed anew although the entity has not moved.
    placeSeen = 0;
    FollowEntity();
}

void Collider::SetTrigger(bool on) {
    isTrigger = on;
    if (shape) PhysicsScene::WorldAsIs().SetTrigger(*shape, on);
}

// ---- box ----

Solid BoxCollider::WorldSolid() const {
    const Entity& entity = GetEntity();
    return Solid::Box({entity.PointToWorld(center), entity.Rotation()}, size * entity.Scale());
}

void BoxCollider::SetBox(Vec3 newCenter, Vec3 newSize) {
    center = newCenter;
    size = newSize;
    FormChanged();
}

void BoxCollider::Check(ContentCheck& check) const {
    check.That(size.x >= 0 && size.y >= 0 && size.z >= 0, "size has a negative side");
}

// ---- sphere ----

Solid SphereCollider::WorldSolid() const {
    const Entity& entity = GetEntity();
    const Vec3 scale = glm::abs(entity.Scale());
    // The absolute values keep a mirrored entity's radius positive: radius 0.5 at scale (1, -3, 2)
    // gives 1.5.
    return Solid::Sphere(entity.PointToWorld(center), radius * std::max({scale.x, scale.y, scale.z}));
}

void SphereCollider::SetSphere(Vec3 newCenter, float newRadius) {
    center = newCenter;
    radius = newRadius;
    FormChanged();
}

void SphereCollider::Check(ContentCheck& check) const { check.That(radius > 0, "radius must be above 0"); }

}  // namespace engine
