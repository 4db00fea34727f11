/*
 * Carries places from entities to the physics world and back, and tells components what happened
 * there. Before a step or an up-to-date question, the moves of entities are taken over. After the
 * step, simulated poses are written to the entities and marked as seen, so that they do not return
 * as new moves. Touches and bumps are copied into lists before listeners run, since a listener may
 * change the world.
 */
#include "engine/physics/PhysicsScene.h"

#include "engine/core/Clock.h"
#include "engine/physics/PhysicsBody.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Entity.h"
#include "engine/scene/Frame.h"

namespace engine {

STAGE_HOOK(Stage::Step, PhysicsScene::Step)

namespace {

/// Calls the listeners on the collider's entity and on that of its body.
template <class Listener, class Call> void TellListeners(const Collider& own, const Call& call) {
    const auto tell = [&](const Entity& entity) {
        if (!entity.Active()) return;
        // Goes by index and asks for the size each time, because a listener may add or remove
        // components.
        for (size_t i = 0; i < entity.Components().size(); ++i) {
            Component* component = entity.Components()[i];
            Listener* listener = As<Listener>(component);
            if (!listener) continue;
            // Caught for each listener, so that one that throws does not keep the rest from being
            // told.
            try {
                call(*listener);
            } catch (...) {
                LogCurrentException(component, "physics callback");
            }
        }
    };
    const Entity& entity = own.GetEntity();
    const Ref<RigidBody> body = own.Body();
    tell(entity);
    // When the body is on the collider's own entity, its listeners have already been called.
    if (body && &body->GetEntity() != &entity) tell(body->GetEntity());
}

}  // namespace

PhysicsScene& PhysicsScene::Get() {
    // Never destroyed, because static objects elsewhere may hold colliders until the very end of the program.
    static PhysicsScene& scene = *new PhysicsScene;
    return scene;
}

// For work that must not set off FollowEntities(), such as Collider::Place(), which runs in the
// middle of it.
PhysicsWorld& PhysicsScene::WorldAsIs() { return Get().world; }

PhysicsWorld& PhysicsScene::World() {
    PhysicsScene& scene = Get();
    if (Entity::AnyMoved()) scene.FollowEntities();
    return scene.world;
}

void PhysicsScene::Seen(Collider& collider) { collider.placeSeen = collider.GetEntity().PlaceVersion(); }

void PhysicsScene::FollowEntities() {
    Entity::TakeMoved(moved);
    // Bodies first: a collider compares its place with its body's to find out whether it only moved along with it.
    for (const Ref<Entity>& entity : moved) {
        // The entity may have been destroyed since it moved.
        if (!entity) continue;
        for (Component* component : entity->Components())
            if (RigidBody* body = As<RigidBody>(component)) body->FollowEntity();
    }
    for (const Ref<Entity>& entity : moved) {
        if (!entity) continue;
        for (Component* component : entity->Components())
            if (Collider* collider = As<Collider>(component)) collider->FollowEntity();
    }
}

// Bodies are shown before anyone is told, so that listeners find the entities where this step has
// put them.
void PhysicsScene::Step() {
    World().Step(Time::STEP);
    PhysicsScene& scene = Get();
    scene.ShowBodies();
    scene.TellTouches();
    scene.TellBumps();
}

void PhysicsScene::ShowBodies() {
    for (PhysicsBody* moving : world.MovedBodies()) {
        RigidBody& body = *moving->owner;
        body.GetEntity().SetPlace(moving->GetPose().position, moving->GetPose().rotation);
        // Noted after SetPlace(), so that it is the version of the pose just written. The body's
        // colliders may be on other entities below it, so each is marked by its own entity's
        // version.
        body.placeSeen = body.GetEntity().PlaceVersion();
        for (const PhysicsShape* shape : moving->Shapes()) Seen(*shape->owner);
    }
}

void PhysicsScene::TellTouches() {
    met.clear();
    for (const Touch& touch : world.Touches()) {
        const auto note = [&](const Collider& own, Collider& other) {
            // Stay comes again in every step, so it is listed only for a side that has a listener
            // for it. Enter and Leave are listed for both sides: a touch of A and B gives A with
            // B, then B with A.
            if (touch.phase != Touch::Phase::Stay || own.LookAround().hearsStay)
                met.push_back({touch.phase, &own, &other});
        };
        note(*touch.a->owner, *touch.b->owner);
        note(*touch.b->owner, *touch.a->owner);
    }
    for (size_t i = 0; i < met.size(); ++i) {
        const Met one = met[i];
        // A listener called earlier in this loop may have destroyed either collider.
        if (!one.own || !one.other) continue;
        if (one.phase == Touch::Phase::Stay)
            TellListeners<ITriggerStayListener>(*one.own, [&](auto& listener) { listener.OnTriggerStay(*one.other); });
        else
            TellListeners<ITriggerListener>(*one.own, [&](auto& listener) {
                if (one.phase == Touch::Phase::Enter)
                    listener.OnTriggerEnter(*one.other);
                else
                    listener.OnTriggerLeave(*one.other);
            });
    }
}

void PhysicsScene::TellBumps() {
    collisions.clear();
    for (const Bump& bump : world.Bumps())
        collisions.push_back({bump.a->owner, bump.b->owner, bump.point, bump.normal, bump.velocity});
    for (size_t i = 0; i < collisions.size(); ++i) {
        Collision collision = collisions[i];
        // The second round tells the other side, with everything seen from there. If A lands on B
        // with normal (0, 1, 0) and velocity (0, -3, 0), B hears (0, -1, 0) and (0, 3, 0). Both
        // colliders are checked again, as the first round may have destroyed one.
        for (int side = 0; side < 2; ++side) {
            if (collision.own && collision.other)
                TellListeners<ICollisionListener>(
                    *collision.own, [&](ICollisionListener& listener) { listener.OnCollisionEnter(collision); });
            std::swap(collision.own, collision.other);
            collision.normal = -collision.normal;
            collision.relativeVelocity = -collision.relativeVelocity;
        }
    }
}

}  // namespace engine
