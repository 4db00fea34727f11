/*
 * Keeps a body's pose, settings and shapes in step with the Bullet body that simulates it. A
 * kinematic body has no Bullet body: just its pose and shapes count. Most setters only store a
 * value and set `changed`; Rebuild() then carries everything over to Bullet. Bullet places a body
 * by its centre of mass, so ShowPose() and ReadPose() convert between that point and the pose.
 */
#include "engine/physics/PhysicsBody.h"

#include <algorithm>

#include "engine/physics/Bullet.h"

namespace engine {

PhysicsBody::PhysicsBody(PhysicsWorld& world, const Pose& pose)
    : world(world), simulated(std::make_unique<Simulated>()), pose(pose) {}

// Defined here because unique_ptr needs the complete type of Simulated to delete it.
PhysicsBody::~PhysicsBody() = default;

PhysicsBody* PhysicsWorld::AddBody(const Pose& pose) {
    return bodies.emplace_back(std::make_unique<PhysicsBody>(*this, pose)).get();
}

void PhysicsWorld::RemoveBody(PhysicsBody* body) {
    while (!body->shapes.empty()) Attach(*body->shapes.back(), nullptr);
    // Going kinematic takes the Bullet body out of the simulation before its memory is freed.
    // movedBodies holds plain pointers, so it has to forget the body as well.
    body->SetKinematic(true);
    std::erase(movedBodies, body);
    std::erase_if(bodies, [body](const auto& one) { return one.get() == body; });
}

void PhysicsWorld::Attach(PhysicsShape& shape, PhysicsBody* body) {
    if (shape.body == body) return;
    if (shape.body) {
        std::erase(shape.body->shapes, &shape);
        // For a kinematic body the mark is enough, since it has no Bullet shape that could refer
        // to this one.
        shape.body->changed = true;
        // The body's Bullet shape must not refer to this shape any more, because it may be deleted before the next
        // step.
        if (!shape.body->kinematic) shape.body->Rebuild();
    }
    shape.body = body;
    if (body) {
        body->shapes.push_back(&shape);
        body->changed = true;
        body->Reattach(shape);
    }
    RefreshMover(shape);
    RefreshObstacle(shape);
    NoteChange(shape);
}

/// Stores the shape's place relative to the body.
void PhysicsBody::Reattach(PhysicsShape& shape) {
    Solid local = shape.solid;
    // The conjugate of a unit rotation is its inverse, so this takes place and axes from the world
    // into the body's space.
    local.center = pose.ToLocal(shape.solid.center);
    local.axes = glm::mat3_cast(glm::conjugate(pose.rotation)) * shape.solid.axes;
    const Solid& old = shape.onBody;
    float difference = glm::distance(local.center, old.center) + glm::distance(local.half, old.half) +
                       std::abs(local.radius - old.radius);
    for (int i = 0; i < 3; ++i) difference += glm::distance(local.axes[i], old.axes[i]);
    // The tolerance absorbs rounding, which would otherwise cause a rebuild whenever the body
    // moves. With the body at x = 2 and the shape at x = 3, the local place is 1; after both move
    // by 5 it is 8 - 7 = 1 again. Small real shifts still add up, because the comparison is with
    // the last stored place.
    if (difference < 1e-3f) return;  // the shape has only moved with the body
    shape.onBody = local;
    changed = true;
}

void PhysicsBody::PlaceShapes() {
    const glm::mat3 turn = glm::mat3_cast(pose.rotation);
    for (PhysicsShape* shape : shapes) {
        // Starts from the stored local form each time, so rounding errors do not pile up from step
        // to step.
        shape->solid = shape->onBody;
        shape->solid.center = pose.ToWorld(shape->onBody.center);
        shape->solid.axes = turn * shape->onBody.axes;
        world.Place(*shape);
        world.NoteChange(*shape);
    }
}

// Makes the Bullet side anew from the present shapes and settings. The Bullet body itself is kept
// if there is one, and its motion is put back at the end; a body that was kinematic until now
// starts at rest.
void PhysicsBody::Rebuild() {
    changed = false;
    Simulated& s = *simulated;
    const Vec3 velocity = Velocity(), spin = AngularVelocity();
    const bool wasSimulated = s.body != nullptr;
    // Out of the simulation while its form and mass change; it is added again below.
    if (s.body) world.simulation->world.removeRigidBody(s.body.get());
    while (s.compound.getNumChildShapes()) s.compound.removeChildShapeByIndex(0);
    // The parts may go only now, because the compound held plain pointers to them.
    s.parts.clear();
    s.partShapes.clear();
    if (kinematic) {
        s.body.reset();
        return;
    }

    float volume = 0;
    centerOfMass = Vec3(0);
    // Ends up as the smallest half extent of all parts: one with half (0.5, 0.1, 0.5) and radius 0
    // gives 0.1. The large start value just lets the first part win.
    sweptRadius = 1e9f;
    for (PhysicsShape* shape : shapes) {
        if (!shape->IsOn() || shape->isTrigger) continue;
        s.partShapes.push_back(shape);
        const Solid& solid = shape->onBody;
        volume += solid.Volume();
        // Weighted by volume, as if all parts were equally dense: volume 1 at x = 0 and volume 3
        // at x = 4 put the centre at 12 / 4 = 3. With no volume at all it stays at the body's
        // origin.
        centerOfMass += solid.center * solid.Volume();
        const Vec3 reach = solid.half + solid.radius;
        sweptRadius = std::min({sweptRadius, reach.x, reach.y, reach.z});
    }
    if (volume > 0) centerOfMass /= volume;
    if (s.partShapes.empty()) sweptRadius = 0;
    for (PhysicsShape* shape : s.partShapes) {
        Solid solid = shape->onBody;
        // Shifts the parts so that the compound's origin is the centre of mass, where Bullet
        // expects it.
        solid.center -= centerOfMass;
        s.parts.push_back(MakeBulletShape(solid));
        s.compound.addChildShape(PlaceOf(solid), s.parts.back().get());
    }

    btVector3 inertia(0, 0, 0);
    // Without parts the inertia stays 0, which Bullet takes to mean that the body cannot be
    // turned.
    if (!s.parts.empty()) s.compound.calculateLocalInertia(mass, inertia);
    if (!s.body) {
        const btRigidBody::btRigidBodyConstructionInfo info(mass, nullptr, &s.compound, inertia);
        s.body = std::make_unique<btRigidBody>(info);
        s.body->setUserPointer(this);
        // Higher than the speed that gravity gives in one step, because a resting body may be without its floor for one
        // step.
        s.body->setSleepingThresholds(0.21f, 0.5f);
    }
    s.body->setMassProps(mass, inertia);
    s.body->setDamping(drag, angularDrag);
    s.body->setFriction(friction);
    s.body->setRestitution(bounciness);
    // Rolling friction only for round bodies, which would roll on for ever without it. It would keep a box from
    // settling: tilted by a hair, the box would creep on and never sleep.
    const auto isRound = [](auto* part) { return part->solid.radius > 0; };
    const bool rolls = std::any_of(s.partShapes.begin(), s.partShapes.end(), isRound);
    s.body->setRollingFriction(rolls ? 0.01f : 0);
    s.body->setSpinningFriction(rolls ? 0.01f : 0);
    // Needs the new centre of mass, and the inertia tensor after it needs the new rotation.
    ShowPose();
    s.body->updateInertiaTensor();
    // Keeps Bullet from giving the body the world's gravity when it is added, so that `falls`
    // decides.
    s.body->setFlags(s.body->getFlags() | BT_DISABLE_WORLD_GRAVITY);
    world.simulation->world.addRigidBody(s.body.get());
    s.body->setGravity(falls ? world.simulation->world.getGravity() : btVector3(0, 0, 0));
    if (wasSimulated) {
        SetVelocity(velocity);
        SetAngularVelocity(spin);
    }
    s.body->activate(true);
}

void PhysicsBody::ShowPose() {
    const btTransform place(ToBullet(pose.rotation), ToBullet(pose.ToWorld(centerOfMass)));
    simulated->body->setWorldTransform(place);
    // Set as well, so that Bullet does not interpolate from the old place.
    simulated->body->setInterpolationWorldTransform(place);
}

bool PhysicsBody::ReadPose() {
    const btTransform& place = simulated->body->getWorldTransform();
    Pose now;
    now.rotation = FromBullet(place.getRotation());
    // Undoes the shift of ShowPose(): with the centre at (0, 1, 0), no rotation and Bullet's
    // origin at (2, 5, 0), the position is (2, 4, 0).
    now.position = FromBullet(place.getOrigin()) - now.rotation * centerOfMass;
    const bool moved = now.position != pose.position || now.rotation != pose.rotation;
    pose = now;
    return moved;
}

// Leaves the shapes where they are; they are placed separately.
void PhysicsBody::SetPose(const Pose& newPose) {
    pose = newPose;
    if (!kinematic && simulated->body) {
        ShowPose();
        simulated->body->updateInertiaTensor();
        // Bullet finds contacts and cast hits by this box, so it must not stay at the old place
        // until the next step.
        world.simulation->world.updateSingleAabb(simulated->body.get());
        WakeUp();
    }
}

// Turning kinematic drops the Bullet body and its speed with it; turning back does not restore
// that speed.
void PhysicsBody::SetKinematic(bool on) {
    if (on == kinematic) return;
    kinematic = on;
    Rebuild();
    for (PhysicsShape* shape : shapes) world.RefreshObstacle(*shape);
}

void PhysicsBody::SetMass(float kilograms) {
    // Bullet takes a mass of 0 for a body that never moves, so 0 or less becomes 0.001.
    mass = std::max(kilograms, 1e-3f);
    changed = true;
}

void PhysicsBody::SetGravity(bool on) {
    falls = on;
    changed = true;
}

void PhysicsBody::SetDrag(float linear, float angular) {
    drag = Clamp01(linear);
    angularDrag = Clamp01(angular);
    changed = true;
}

void PhysicsBody::SetSurface(float newFriction, float newBounciness) {
    friction = newFriction;
    bounciness = newBounciness;
    changed = true;
}

// Needs no rebuild, because Rebuild() passes nothing of this to Bullet.
void PhysicsBody::SetContinuous(bool on) { continuous = on; }

Vec3 PhysicsBody::Velocity() const {
    return simulated->body ? FromBullet(simulated->body->getLinearVelocity()) : Vec3(0);
}

void PhysicsBody::SetVelocity(Vec3 velocity) {
    if (kinematic) return;
    simulated->body->setLinearVelocity(ToBullet(velocity));
    WakeUp();
}

Vec3 PhysicsBody::AngularVelocity() const {
    return simulated->body ? FromBullet(simulated->body->getAngularVelocity()) : Vec3(0);
}

void PhysicsBody::SetAngularVelocity(Vec3 velocity) {
    if (kinematic) return;
    simulated->body->setAngularVelocity(ToBullet(velocity));
    WakeUp();
}

Vec3 PhysicsBody::CenterOfMass() const { return pose.ToWorld(centerOfMass); }

// A push through the centre of mass changes the speed but adds no spin.
void PhysicsBody::AddImpulse(Vec3 newtonSeconds) { AddImpulseAt(newtonSeconds, CenterOfMass()); }

void PhysicsBody::AddImpulseAt(Vec3 newtonSeconds, Vec3 worldPoint) {
    if (kinematic) return;
    if (changed) Rebuild();  // so that the impulse is divided by the present mass
    // Bullet wants the offset from the centre of mass, not a world point. An impulse of 10 on a
    // mass of 2 adds 5 to the speed.
    simulated->body->applyImpulse(ToBullet(newtonSeconds), ToBullet(worldPoint - CenterOfMass()));
    WakeUp();
}

// A kinematic body counts as sleeping, which also keeps the call away from a Bullet body that does
// not exist.
bool PhysicsBody::IsSleeping() const { return kinematic || !simulated->body->isActive(); }

void PhysicsBody::WakeUp() {
    if (!kinematic && simulated->body) simulated->body->activate(true);
}

}  // namespace engine
