/*
 * Keeps each switched-on shape in searchable boxes and, if it is a solid that does not fall, also
 * as a Bullet object that blocks falling bodies. A change to a shape updates both at once, wakes
 * bodies nearby where an obstacle is concerned, and notes the shape for the next search for
 * touches. Casts gather candidates by their boxes, then test the exact solids and keep the nearest
 * hits. All searches share one result list, so a caller must be done with it before the next
 * search.
 */
#include "engine/physics/PhysicsWorld.h"

#include <algorithm>
#include <cassert>
#include <utility>

#include "engine/physics/Bullet.h"

namespace engine {

namespace {

/// When a solid changes, sleeping bodies within this distance (metres) are woken.
constexpr float WAKE_REACH = 0.05f;
/// Boxes count as met when a ray passes them at this distance (metres), so that no rounding hides what it grazes.
constexpr float GRAZE = 0.01f;
constexpr size_t USUALLY_FOUND = 256;  // room kept for the shapes that one search finds

}  // namespace

btTransform PlaceOf(const Solid& solid) {
    const glm::mat3& a = solid.axes;
    // glm stores columns while btMatrix3x3 takes rows, so the first row is made of the x of all
    // three axes.
    return btTransform(btMatrix3x3(a[0].x, a[1].x, a[2].x, a[0].y, a[1].y, a[2].y, a[0].z, a[1].z, a[2].z),
                       ToBullet(solid.center));
}

// The form follows from the numbers: radius 0 is a box, a radius with half.y above 0 a capsule,
// the rest a sphere. Bullet's capsule height leaves out the caps: radius 0.5 and half.y 0.5 give
// height 1, and 2 from end to end. Flat boxes get a least half size of 0.001.
std::unique_ptr<btCollisionShape> MakeBulletShape(const Solid& solid) {
    if (solid.radius == 0) return std::make_unique<btBoxShape>(ToBullet(glm::max(solid.half, Vec3(0.001f))));
    if (solid.half.y > 0) return std::make_unique<btCapsuleShape>(solid.radius, solid.half.y * 2);
    return std::make_unique<btSphereShape>(solid.radius);
}

bool PhysicsWorld::Simulation::PairFilter::needBroadphaseCollision(btBroadphaseProxy* a, btBroadphaseProxy* b) const {
    // Two obstacles never need a contact, so such pairs are dropped before any is made.
    return BodyOf(static_cast<btCollisionObject*>(a->m_clientObject)) ||
           BodyOf(static_cast<btCollisionObject*>(b->m_clientObject));
}

uint32_t PhysicsWorld::Simulation::LayersOf(const btCollisionObject* object) {
    const PhysicsBody* body = BodyOf(object);
    if (!body) return 1u << static_cast<PhysicsShape*>(object->getUserPointer())->Layer();
    uint32_t layers = 0;
    for (const PhysicsShape* part : body->simulated->partShapes) layers |= 1u << part->Layer();
    return layers;
}

// One layer of a that collides with one of b is enough. If a has layers 0 and 3 and b has layer 2,
// bit 2 in collides[0] or collides[3] decides. Bullet's own rules must agree as well.
bool PhysicsWorld::Simulation::LayerDispatcher::needsCollision(const btCollisionObject* a, const btCollisionObject* b) {
    const uint32_t layersA = LayersOf(a), layersB = LayersOf(b);
    bool met = false;
    for (int layer = 0; layer < LAYER_COUNT && !met; ++layer)
        met = (layersA >> layer & 1) && (world.collides[size_t(layer)] & layersB);
    return met && btCollisionDispatcher::needsCollision(a, b);
}

PhysicsWorld::Simulation::Simulation(const PhysicsWorld& owner)
    : dispatcher(&configuration, owner), world(&dispatcher, &broadphase, &solver, &configuration) {
    broadphase.getOverlappingPairCache()->setOverlapFilterCallback(&pairFilter);
    world.setGravity({0, -9.81f, 0});
    // Bullet now refreshes the boxes of active objects only. Obstacles are kept asleep, so Move
    // has to update theirs itself.
    world.setForceUpdateAllAabbs(false);
}

PhysicsWorld::PhysicsWorld() : simulation(std::make_unique<Simulation>(*this)) {
    collides.fill(ALL_LAYERS);
    found.reserve(USUALLY_FOUND);
}

PhysicsWorld::~PhysicsWorld() {
    assert(bodies.empty() && solids.All().empty() && triggers.All().empty() &&
           "remove what was added before the world goes");
}

// ---- shapes

PhysicsShape* PhysicsWorld::AddShape(const PhysicsShape& description) {
    auto* shape = new PhysicsShape;
    shape->solid = description.solid;
    shape->layer = description.layer;
    shape->liveLayer = description.liveLayer;
    shape->isTrigger = description.isTrigger;
    shape->isCharacter = description.isCharacter;
    shape->owner = description.owner;
    // Serials are not given out twice, even after a shape is removed; the boxes and the pair keys
    // rely on that.
    shape->serial = nextSerial++;
    return shape;
}

void PhysicsWorld::RemoveShape(PhysicsShape* shape) {
    // Switching off and detaching come first, as they still need the shape and may put it into
    // `changed`. The lists are searched after that, so no pointer stays behind. Its touches vanish
    // without a Leave.
    SetOn(*shape, false);
    Attach(*shape, nullptr);
    const auto concerns = [shape](const auto& entry) { return entry.a == shape || entry.b == shape; };
    std::erase_if(touching, concerns);
    std::erase_if(bumping, concerns);
    std::erase_if(touches, concerns);
    std::erase_if(bumps, concerns);
    std::erase(found, shape);
    std::erase(changed, shape);
    delete shape;
}

void PhysicsWorld::SetOn(PhysicsShape& shape, bool on) {
    if (on == shape.IsOn()) return;
    shape.on = on;
    if (on) {
        // Place skips shapes that are off, so the bounds may be out of date here.
        shape.bounds = shape.solid.WorldBounds();
        BoxesOf(shape).Add(shape, shape.serial, shape.bounds);
    } else {
        BoxesOf(shape).Remove(shape.serial);
    }
    if (shape.body) shape.body->changed = true;
    RefreshMover(shape);
    RefreshObstacle(shape);
    NoteChange(shape);
}

/// A shape that has neither moved nor changed in another way touches the same as before, unless the other has.
void PhysicsWorld::NoteChange(PhysicsShape& shape) {
    // The flag keeps a shape from being listed twice between two searches.
    if (!std::exchange(shape.changed, true)) changed.push_back(&shape);
}

void PhysicsWorld::Move(PhysicsShape& shape, const Solid& solid) {
    const bool resized = shape.solid.half != solid.half || shape.solid.radius != solid.radius;
    // Bodies are woken around the old place here and around the new one at the end: one that
    // rested on the shape must fall, one now in its way must be pushed.
    if (shape.obstacle) WakeAround(shape);
    if (!(shape.solid == solid)) NoteChange(shape);
    shape.solid = solid;
    if (shape.body) shape.body->Reattach(shape);
    Place(shape);
    if (!shape.obstacle) return;
    // A new size needs a new Bullet shape; a mere move only needs the new transform and box.
    if (resized) {
        RefreshObstacle(shape);
    } else {
        shape.obstacle->object.setWorldTransform(PlaceOf(solid));
        simulation->world.updateSingleAabb(&shape.obstacle->object);
    }
    WakeAround(shape);
}

void PhysicsWorld::Place(PhysicsShape& shape) {
    if (!shape.on) return;
    shape.bounds = shape.solid.WorldBounds();
    BoxesOf(shape).Update(shape.serial, shape.bounds);
    // Movers are stored a second time, and both copies must have the same bounds.
    if (shape.isMover) movers.Update(shape.serial, shape.bounds);
}

void PhysicsWorld::SetTrigger(PhysicsShape& shape, bool isTrigger) {
    if (shape.isTrigger == isTrigger) return;
    // BoxesOf chooses by isTrigger, so the shape must leave its old boxes before the flag changes
    // and enter the new ones after.
    if (shape.on) BoxesOf(shape).Remove(shape.serial);
    shape.isTrigger = isTrigger;
    if (shape.on) BoxesOf(shape).Add(shape, shape.serial, shape.bounds);
    NoteChange(shape);
    if (shape.body) shape.body->changed = true;
    RefreshObstacle(shape);
}

void PhysicsWorld::RefreshMover(PhysicsShape& shape) {
    const bool moves = shape.on && (shape.isCharacter || shape.body);
    // Lets Add and Remove take turns, so a shape is never in `movers` twice.
    if (moves == shape.isMover) return;
    shape.isMover = moves;
    if (moves)
        movers.Add(shape, shape.serial, shape.bounds);
    else
        movers.Remove(shape.serial);
}

/// Makes, updates or removes the Bullet object by which a solid that does not fall blocks falling bodies.
void PhysicsWorld::RefreshObstacle(PhysicsShape& shape) {
    // The shapes of a falling body are left out, since Bullet moves that body itself.
    const bool stands = shape.IsOn() && !shape.isTrigger && (!shape.body || shape.body->IsKinematic());
    // Taken out even if it goes back in below, so that Bullet forgets contacts with the old form.
    if (shape.obstacle) {
        WakeAround(shape);
        simulation->world.removeCollisionObject(&shape.obstacle->object);
    }
    if (!stands) {
        delete shape.obstacle;
        shape.obstacle = nullptr;
        return;
    }
    // Kept, because a collider that grows comes here in every frame.
    if (!shape.obstacle) shape.obstacle = new PhysicsShape::Obstacle;
    shape.obstacle->shape = MakeBulletShape(shape.solid);
    btCollisionObject& object = shape.obstacle->object;
    object.setCollisionShape(shape.obstacle->shape.get());
    object.setWorldTransform(PlaceOf(shape.solid));
    // LayersOf and FindBumps read the shape from here when an object has no body.
    object.setUserPointer(&shape);
    object.setFriction(0.7f);
    object.forceActivationState(ISLAND_SLEEPING);  // else the simulation looks at it in every step
    simulation->world.addCollisionObject(&object);
    WakeAround(shape);
}

void PhysicsWorld::WakeAround(const PhysicsShape& shape) {
    Bounds around = shape.bounds;
    // A resting body may be a hair away from the surface, and its box would then miss the exact
    // bounds.
    around.Grow(WAKE_REACH);
    movers.SearchNear(around, [&](const PhysicsShape& other) {
        if (other.body && other.body != shape.body) other.body->WakeUp();
    });
}

void PhysicsWorld::SetLayersCollide(int a, int b, bool collide) {
    if (LayersCollide(a, b) == collide) return;
    const uint32_t bitA = 1u << a, bitB = 1u << b;
    // Both directions are written to keep the table symmetric: for layers 2 and 5, collides[2]
    // changes bit 5 and collides[5] bit 2. Searches for touches may start from either shape and
    // rely on it.
    collides[size_t(a)] = collide ? collides[size_t(a)] | bitB : collides[size_t(a)] & ~bitB;
    collides[size_t(b)] = collide ? collides[size_t(b)] | bitA : collides[size_t(b)] & ~bitA;
    // Movers are enough, because every touch has one.
    for (PhysicsShape* mover : movers.All()) NoteChange(*mover);
    // Without this, contacts that already exist would go on holding the bodies.
    for (const auto& body : bodies) {
        if (body->kinematic || !(Simulation::LayersOf(body->simulated->body.get()) & (bitA | bitB))) continue;
        simulation->broadphase.getOverlappingPairCache()->cleanProxyFromPairs(
            body->simulated->body->getBroadphaseHandle(), &simulation->dispatcher);
        body->WakeUp();
    }
}

// ---- questions

template <class Search>
const std::vector<PhysicsShape*>& PhysicsWorld::Find(const ShapeFilter& filter, const Search& search) {
    found.clear();
    const auto take = [&](PhysicsShape& shape) {
        if (filter.Accepts(shape)) found.push_back(&shape);
    };
    if (filter.solids) search(solids, take);
    if (filter.triggers) search(triggers, take);
    return found;
}

const std::vector<PhysicsShape*>& PhysicsWorld::Near(const Bounds& bounds, const ShapeFilter& filter) {
    return Find(filter, [&](const ShapeBoxes& boxes, const auto& take) { boxes.SearchNear(bounds, take); });
}

const std::vector<PhysicsShape*>& PhysicsWorld::AlongRay(Vec3 from, Vec3 direction, float maxDistance, float radius,
                                                         const ShapeFilter& filter) {
    Vec3 perWay;  // how far the ray goes for one metre along each axis
    // An axis the ray hardly moves along gets a huge but finite value. Dividing by 0 could lead to
    // 0 times infinity, which no comparison handles.
    for (int i = 0; i < 3; ++i) perWay[i] = 1 / (std::abs(direction[i]) > 1e-9f ? direction[i] : 1e-9f);
    // Shifting the start has the same effect as growing every box by radius and GRAZE. From x = 0
    // along x with radius 0, a box from 2 to 3 is entered at 1.99 and left at 3.01.
    const Vec3 low = from + (radius + GRAZE), high = from - (radius + GRAZE);
    const auto meets = [=](float lowX, float lowY, float lowZ, float highX, float highY, float highZ) {
        const float ax = (lowX - low.x) * perWay.x, bx = (highX - high.x) * perWay.x;
        const float ay = (lowY - low.y) * perWay.y, by = (highY - high.y) * perWay.y;
        const float az = (lowZ - low.z) * perWay.z, bz = (highZ - high.z) * perWay.z;
        // The ray is inside the box from the last entry over the three axes to the first exit, cut
        // to 0 and maxDistance. A box behind the start has an exit below 0 and fails.
        const float in = std::max(std::max(std::min(ax, bx), std::min(ay, by)), std::max(std::min(az, bz), 0.0f));
        const float out =
            std::min(std::min(std::max(ax, bx), std::max(ay, by)), std::min(std::max(az, bz), maxDistance));
        return in <= out;
    };
    return Find(filter, [&](const ShapeBoxes& boxes, const auto& take) { boxes.Search(meets, take); });
}

template <class Test>
int PhysicsWorld::Collect(const std::vector<PhysicsShape*>& candidates, std::span<ShapeHit> hits, const Test& test) {
    size_t count = 0;
    if (hits.empty()) return 0;
    const auto before = [](const ShapeHit& a, const ShapeHit& b) {
        // Equal distances are ordered by serial, so the result is the same in every run.
        return a.at.distance != b.at.distance ? a.at.distance < b.at.distance : a.shape->serial < b.shape->serial;
    };
    for (PhysicsShape* shape : candidates) {
        ShapeHit hit{shape, {}};
        if (!test(shape->solid, hit.at)) continue;
        if (count == hits.size() && !before(hit, hits[count - 1])) continue;
        // A full list gives up its farthest hit. With room for two and distances 1 and 4, a hit at
        // 3 moves into the place of the 4.
        size_t place = count < hits.size() ? count++ : count - 1;
        for (; place > 0 && before(hit, hits[place - 1]); --place) hits[place] = hits[place - 1];
        hits[place] = hit;
    }
    return int(count);
}

int PhysicsWorld::RayCast(Vec3 from, Vec3 direction, float maxDistance, const ShapeFilter& filter,
                          std::span<ShapeHit> hits) {
    const auto meets = [&](const Solid& solid, SolidHit& hit) {
        return solid.RayCast(from, direction, maxDistance, hit);
    };
    return Collect(AlongRay(from, direction, maxDistance, 0, filter), hits, meets);
}

int PhysicsWorld::SphereCast(Vec3 from, float radius, Vec3 direction, float maxDistance, const ShapeFilter& filter,
                             std::span<ShapeHit> hits) {
    const auto meets = [&](const Solid& solid, SolidHit& hit) {
        return solid.SphereCast(from, radius, direction, maxDistance, hit);
    };
    // The boxes are widened by the radius, which may let in too many at corners; the exact cast
    // sorts those out.
    return Collect(AlongRay(from, direction, maxDistance, radius, filter), hits, meets);
}

}  // namespace engine
