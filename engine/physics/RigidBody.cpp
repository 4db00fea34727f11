/*
 * Gives an entity a body in the physics world for as long as the component is enabled. Mass,
 * surface and the other settings live here and are handed to each new body. Moves of the entity
 * reach the body through FollowEntity, which compares place versions to act only on new ones.
 */
#include "engine/physics/RigidBody.h"

#include "engine/content/Content.h"
#include "engine/physics/PhysicsBody.h"
#include "engine/physics/PhysicsScene.h"
#include "engine/scene/Entity.h"

namespace engine {

REGISTER(RigidBody)

RigidBody::~RigidBody() {
    if (body) PhysicsScene::WorldAsIs().RemoveBody(body);
}

void RigidBody::OnEnabled() {
    const Entity& entity = GetEntity();
    body = PhysicsScene::WorldAsIs().AddBody({entity.Position(), entity.Rotation()});
    body->owner = this;
    body->SetMass(mass);
    body->SetGravity(useGravity);
    body->SetDrag(drag, angularDrag);
    body->SetSurface(friction, bounciness);
    body->SetContinuous(continuous);
    // The body was just made at this place, so FollowEntity need not set it again.
    placeSeen = entity.PlaceVersion();
    GetEntity().WatchMoves(true);
    TakeColliders();
    // Comes last: the body starts kinematic and may fall only once it has its colliders.
    body->SetKinematic(isKinematic);
}

void RigidBody::OnDisabled() {
    GetEntity().WatchMoves(false);
    // The member is null before the colliders look for a body again, and the old body goes only
    // after that.
    PhysicsBody* old = std::exchange(body, nullptr);
    TakeColliders();  // its colliders now belong to a body above, or to none
    PhysicsScene::WorldAsIs().RemoveBody(old);
}

void RigidBody::TakeColliders() {
    GetEntity().VisitChildren<Collider>(false, [](Collider& collider) { collider.FormChanged(); });
}

void RigidBody::FollowEntity() {
    const Entity& entity = GetEntity();
    if (!body || placeSeen == entity.PlaceVersion()) return;
    placeSeen = entity.PlaceVersion();
    body->SetPose({entity.Position(), entity.Rotation()});
}

void RigidBody::SetKinematic(bool on) {
    isKinematic = on;
    if (!body) return;
    PhysicsScene::World();  // brings the body to the entity's present place first
    body->SetKinematic(on);
}

Vec3 RigidBody::Velocity() const { return body ? body->Velocity() : Vec3(0); }
// Without a body the value is dropped, unlike in SetContinuous, which keeps it for the next body.
void RigidBody::SetVelocity(Vec3 metresPerSecond) {
    if (body) body->SetVelocity(metresPerSecond);
}
void RigidBody::SetAngularVelocity(Vec3 radiansPerSecond) {
    if (body) body->SetAngularVelocity(radiansPerSecond);
}
void RigidBody::AddImpulse(Vec3 newtonSeconds) {
    if (body) body->AddImpulse(newtonSeconds);
}

void RigidBody::SetContinuous(bool on) {
    continuous = on;
    if (body) body->SetContinuous(on);
}

bool RigidBody::IsSleeping() const { return !body || body->IsSleeping(); }

void RigidBody::Check(ContentCheck& check) const {
    check.That(mass > 0, "mass must be above 0");
    check.That(bounciness >= 0 && bounciness <= 1, "bounciness goes from 0 to 1");
}

}  // namespace engine
