/*
 * Ties an entity's walking capsule to the mover that computes its motion. The sizes set in the
 * scene are scaled and handed to the mover before each use; its result then becomes the entity's
 * position and the state that the next move starts from.
 */
#include "engine/physics/CharacterBody.h"

#include <algorithm>

#include "engine/content/Content.h"
#include "engine/physics/PhysicsScene.h"
#include "engine/scene/Entity.h"
#include "engine/scene/Layers.h"

namespace engine {

REGISTER(CharacterBody, Collider)

void CharacterBody::FitMover() {
    const Vec3 scale = glm::abs(GetEntity().Scale());
    // The wider of x and z keeps the capsule round. With radius 0.3, height 1 and scale (2, 1, 1)
    // the radius is 0.6, and the height is raised to 1.2. WorldSolid() must compute the same
    // sizes.
    mover.radius = radius * std::max(scale.x, scale.z);
    mover.height = std::max(height * scale.y, 2 * mover.radius);
    mover.stepHeight = stepHeight * scale.y;
    mover.steepestSlope = steepestSlope;
}

Solid CharacterBody::WorldSolid() const {
    const Vec3 scale = glm::abs(GetEntity().Scale());
    const float worldRadius = radius * std::max(scale.x, scale.z);
    const float worldHeight = std::max(height * scale.y, 2 * worldRadius);
    return Solid::Capsule(GetEntity().Position() + Vec3(0, worldHeight / 2, 0), UP, worldHeight, worldRadius);
}

void CharacterBody::OnEnabled() {
    Collider::OnEnabled();
    mover.ignored = 0;
    for (const std::string& layer : walksThrough) mover.ignored |= 1u << Layers::Index(layer);
    // Must come before IsOnGround(), which probes with the mover's sizes and ignored layers.
    FitMover();
    blocked = false;
    grounded = mover.IsOnGround(PhysicsScene::World(), *shape, GetEntity().Position());
}

void CharacterBody::Move(Vec3 displacement) {
    if (!shape || !shape->IsOn()) return;
    PhysicsWorld& world = PhysicsScene::World();
    FitMover();
    const CharacterMover::Result result = mover.Move(world, *shape, GetEntity().Position(), displacement, grounded);
    grounded = result.grounded;
    blocked = result.blocked;
    GetEntity().SetPosition(result.feet);
}

void CharacterBody::SetCapsule(float newRadius, float newHeight) {
    radius = newRadius;
    height = newHeight;
    FormChanged();
}

void CharacterBody::Check(ContentCheck& check) const {
    check.That(radius > 0, "radius must be above 0");
    check.That(height >= 2 * radius, "height includes both round ends, so it is at least twice the radius");
}

}  // namespace engine
