// One step of the physics: moves the bodies, then finds out which things touch.

#include <algorithm>
#include <utility>

#include "engine/physics/Bullet.h"

namespace engine {

// The lower serial goes first and fills the upper 32 bits of the key, so two shapes give the same
// key in either order: serials 7 and 3 give 3 << 32 | 7 both ways. Lists sorted by key thus depend
// on serials and not on addresses.
PhysicsWorld::Pair PhysicsWorld::MakePair(PhysicsShape* a, PhysicsShape* b) {
    if (b->serial < a->serial) std::swap(a, b);
    return {uint64_t(a->serial) << 32 | b->serial, a, b};
}

void PhysicsWorld::Step(float seconds) {
    movedBodies.clear();
    bool anyAwake = false;
    for (const auto& body : bodies) {
        if (body->changed) body->Rebuild();
        if (body->kinematic) continue;
        // What StopAtWalls took away in the last step is added once more, and cleared. FindBumps
        // can then report the speed of the impact and not what was left of it.
        body->velocityBefore = body->Velocity() + std::exchange(body->velocityLost, Vec3(0));
        body->centerBefore = body->CenterOfMass();
        anyAwake |= !body->IsSleeping();
    }
    if (anyAwake) {
        // With 0 substeps Bullet advances by exactly `seconds` in one go, instead of saving up
        // time for steps of a fixed length.
        simulation->world.stepSimulation(seconds, 0);
        FollowBodies();
        FindBumps();
    }
    // Needed even when all bodies sleep, since characters and triggers move without Bullet.
    FindTouches();
}

void PhysicsWorld::FollowBodies() {
    for (const auto& body : bodies) {
        if (body->kinematic || body->IsSleeping() || !body->ReadPose()) continue;
        // Comes before PlaceShapes, so that the shapes and their boxes go to the corrected place.
        StopAtWalls(*body);
        body->PlaceShapes();
        movedBodies.push_back(body.get());
    }
}

/// A fast body may have passed through a wall in one step. It is put back to where its core met the wall, slides along
/// the wall for the rest of its way, and loses its speed towards the wall. (Bullet can stop fast bodies, but not those
/// made of several shapes, and without the slide a body can hang at an edge in mid-air.)
void PhysicsWorld::StopAtWalls(PhysicsBody& body) {
    const Vec3 way = body.CenterOfMass() - body.centerBefore;
    // The core is a little smaller than the body, so that a floor the body merely rests on does
    // not stop it. With a sweptRadius of 0.5, a way of 0.2 is ignored (the limit is 0.25), and a
    // way of 0.3 is swept with a core of 0.45.
    const float core = body.sweptRadius * 0.9f;
    if (!body.continuous || glm::length(way) <= body.sweptRadius * 0.5f || body.simulated->partShapes.empty()) return;
    const PhysicsShape& part = *body.simulated->partShapes.front();
    const Vec3 velocity = body.Velocity();
    Vec3 center = body.centerBefore, left = way, kept = velocity;
    // Each round goes to the nearest wall and turns the rest of the way along it. Three rounds
    // allow for a corner of three walls; what is left after them is dropped.
    for (int round = 0; round < 3; ++round) {
        const float length = glm::length(left);
        if (length < 1e-5f) break;
        const Vec3 direction = left / length;
        // Shrinks with each hit, so that a later shape counts only if it blocks even earlier.
        float free = length;
        Vec3 wall(0);
        SolidHit hit;
        for (const PhysicsShape* shape : AlongRay(center, direction, length, core, {}))
            if (shape->body != &body && LayersCollide(part.Layer(), shape->Layer()) &&
                shape->solid.BlocksCapsule(center, 0, core, direction, free, hit)) {
                free = hit.distance;
                wall = hit.normal;
            }
        center += direction * free;
        left -= direction * free;
        if (wall == Vec3(0)) break;
        // Only the part that points into the wall goes: (1, -2, 0) on a floor with normal (0, 1,
        // 0) becomes (1, 0, 0).
        left -= wall * std::min(0.0f, glm::dot(left, wall));
        // With bounciness 0.5, a speed of 4 into the wall becomes 2 away from it.
        kept -= wall * std::min(0.0f, glm::dot(kept, wall)) * (1 + body.bounciness);
    }
    // Either no wall was met, or Bullet had already turned the velocity along or away from it.
    // Bullet's pose then stands.
    if (kept == velocity) return;
    body.pose.position += center - body.CenterOfMass();
    body.ShowPose();
    body.SetVelocity(kept);
    // In the example above this is -4 - 2 = -6, and the next Step gets 2 - 6 = -4 again.
    body.velocityLost = velocity - kept;
}

void PhysicsWorld::FindTouches() {
    // Layers are read live from the entity, so no call announces a change. Comparing with the
    // layer of the last search finds it.
    for (const ShapeBoxes* boxes : {&triggers, &movers})
        for (PhysicsShape* shape : boxes->All())
            if (const int layer = shape->Layer(); std::exchange(shape->layerThen, layer) != layer) NoteChange(*shape);

    std::swap(touching, touchingBefore);
    touching.clear();
    // Pairs of two unchanged shapes are taken over untested. The others must be found again below,
    // or they end as Leave; so does a pair whose shape was switched off.
    for (const Pair& pair : touchingBefore)
        if (!pair.a->changed && !pair.b->changed) touching.push_back(pair);
    for (PhysicsShape* shape : changed) {
        shape->changed = false;
        if (shape->on) FindTouchesOf(*shape);
    }
    changed.clear();
    // Must follow the clear: it notes shapes for the next step. Clearing afterwards would drop
    // them from the list with their flag still set, and NoteChange would never list them again.
    for (PhysicsBody* body : movedBodies) FindTouchesOnTheWay(*body);
    // Two changed shapes can find each other, so a pair may be there twice.
    std::sort(touching.begin(), touching.end());
    touching.erase(std::unique(touching.begin(), touching.end(), [](auto& a, auto& b) { return a.key == b.key; }),
                   touching.end());

    touches.clear();
    // Both lists are sorted by key and walked side by side. Keys {1, 3} before and {3, 5} now give
    // Leave for 1, Stay for 3 and Enter for 5.
    auto now = touching.begin(), before = touchingBefore.begin();
    while (now != touching.end() || before != touchingBefore.end()) {
        if (before == touchingBefore.end() || (now != touching.end() && now->key < before->key)) {
            touches.push_back({now->a, now->b, Touch::Phase::Enter});
            ++now;
        } else if (now == touching.end() || before->key < now->key) {
            touches.push_back({before->a, before->b, Touch::Phase::Leave});
            ++before;
        } else {
            touches.push_back({now->a, now->b, Touch::Phase::Stay});
            ++now;
            ++before;
        }
    }
}

void PhysicsWorld::FindTouchesOf(PhysicsShape& shape) {
    const auto meet = [this](PhysicsShape* mover, PhysicsShape* other) {
        if (other == mover || (mover->body && other->body == mover->body)) return;
        // Two moving shapes may find each other. Both must come to the same answer.
        if (other->isMover && other->serial < mover->serial) std::swap(mover, other);
        if (mover->solid.Overlaps(other->solid)) touching.push_back(MakePair(mover, other));
    };
    // A solid looks for triggers only, a trigger for both kinds, so each pair has at least one
    // trigger.
    const ShapeFilter filter{collides[size_t(shape.Layer())], true, shape.isTrigger};
    // A shape that is no mover asks only the movers, so two standing shapes never form a pair.
    if (shape.isMover)
        for (PhysicsShape* other : Near(shape.bounds, filter)) meet(&shape, other);
    else
        movers.SearchNear(shape.bounds, [&](PhysicsShape& mover) {
            if (filter.Accepts(mover)) meet(&mover, &shape);
        });
}

/// Finds triggers that a fast body has passed in one step without ever being inside after a step.
void PhysicsWorld::FindTouchesOnTheWay(PhysicsBody& body) {
    // Measured after StopAtWalls, so a trigger behind the wall that stopped the body is not
    // reached.
    const Vec3 way = body.CenterOfMass() - body.centerBefore;
    const float length = glm::length(way);
    if (!body.continuous || length <= body.sweptRadius) return;
    if (body.simulated->partShapes.empty()) return;
    PhysicsShape* first = body.simulated->partShapes.front();
    SolidHit hit;
    for (PhysicsShape* trigger :
         AlongRay(body.centerBefore, way / length, length, body.sweptRadius, {.triggers = true, .solids = false}))
        if (trigger->body != &body && LayersCollide(first->Layer(), trigger->Layer()) &&
            trigger->solid.SphereCast(body.centerBefore, body.sweptRadius, way / length, length, hit)) {
            touching.push_back(MakePair(first, trigger));
            NoteChange(*first);  // it has left the trigger again, even if it stops now
        }
}

void PhysicsWorld::FindBumps() {
    std::swap(bumping, bumpingBefore);
    bumping.clear();
    bumps.clear();
    // Objects without a body carry their shape as user pointer (see RefreshObstacle). For a body,
    // an index outside its parts, such as -1, means the first part.
    const auto shapeAt = [](const btCollisionObject* object, int part) -> PhysicsShape* {
        const PhysicsBody* body = BodyOf(object);
        if (!body) return static_cast<PhysicsShape*>(object->getUserPointer());
        const auto& parts = body->simulated->partShapes;
        return parts.empty() ? nullptr : parts[part >= 0 && size_t(part) < parts.size() ? size_t(part) : 0];
    };
    const auto velocityOf = [](const btCollisionObject* object) {
        const PhysicsBody* body = BodyOf(object);
        return body ? body->velocityBefore : Vec3(0);
    };
    for (int i = 0; i < simulation->dispatcher.getNumManifolds(); ++i) {
        const btPersistentManifold* manifold = simulation->dispatcher.getManifoldByIndexInternal(i);
        const btManifoldPoint* touch = nullptr;
        // Bullet keeps manifolds for things that are merely close. A contact counts if it has no
        // gap, or if it pushed during the step and has already parted.
        for (int p = 0; p < manifold->getNumContacts() && !touch; ++p)
            if (manifold->getContactPoint(p).getDistance() <= 0 || manifold->getContactPoint(p).getAppliedImpulse() > 0)
                touch = &manifold->getContactPoint(p);
        if (!touch) continue;
        PhysicsShape* a = shapeAt(manifold->getBody0(), touch->m_index0);
        PhysicsShape* b = shapeAt(manifold->getBody1(), touch->m_index1);
        if (!a || !b) continue;
        const Pair pair = MakePair(a, b);
        bumping.push_back(pair);
        // Needs bumpingBefore sorted, which the sort at the end of the previous call saw to. Only
        // new pairs become bumps.
        if (std::binary_search(bumpingBefore.begin(), bumpingBefore.end(), pair)) continue;
        // Keeps Bullet's order and not that of the pair, because the normal points from Bullet's
        // second object to its first.
        bumps.push_back({a, b, FromBullet(touch->getPositionWorldOnB()), FromBullet(touch->m_normalWorldOnB),
                         velocityOf(manifold->getBody0()) - velocityOf(manifold->getBody1())});
    }
    std::sort(bumping.begin(), bumping.end());
}

}  // namespace engine
