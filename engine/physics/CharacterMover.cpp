#include "engine/physics/CharacterMover.h"

#include <algorithm>
#include <cmath>

#include "engine/physics/CharacterBody.h"
#include "engine/scene/Entity.h"

namespace engine {

namespace {

/// A stand-in for another character, made too high to step on. Otherwise a walker would climb over small pets.
Solid TooHighToClimb(const Bounds& other, float stepHeight) {
    const float height = other.max.y - other.min.y + stepHeight + 0.05f;
    return Solid::Capsule(Vec3(other.Center().x, other.min.y + height / 2, other.Center().z), UP, height,
                          (other.max.x - other.min.x) / 2);
}

/// Whether the shape belongs to something that the character carries. Such a thing must not block it, because it would
/// push its carrier away for ever.
bool IsCarried(const PhysicsShape& shape, const PhysicsShape& self) {
    return shape.owner && self.owner && shape.owner->GetEntity().IsBelow(self.owner->GetEntity());
}

/// Whether the other character walks through this one. Then this one must also walk through the other. Otherwise it
/// would be stuck in front of something that does not stop for it.
bool LetsPass(const PhysicsShape& other, const PhysicsShape& self) {
    const auto* body = other.isCharacter ? As<CharacterBody>(other.owner) : nullptr;
    return body && body->WalksThrough(self.Layer());
}

constexpr float SKIN = 0.01f;           // metres kept free before walls, so that the next move does not start in touch
constexpr float FOOT_SKIN = 0.0005f;    // the same above the ground, where a larger gap would be seen
constexpr float GROUND_REACH = 0.02f;   // ground that is at most this far below the feet counts as touched
constexpr float SMALLEST_JUMP = 0.02f;  // smaller rises on the ground are the bobbing of a walk clip
constexpr float ANY_HEIGHT = 1e9f;

}  // namespace

void CharacterMover::Gather(PhysicsWorld& world, const PhysicsShape& self, Vec3 feet, Vec3 reach) {
    Bounds bounds{feet - Vec3(radius, 0, radius), feet + Vec3(radius, height, radius)};
    bounds.Include(bounds.min + reach);
    bounds.Include(bounds.max + reach);
    bounds.Grow(stepHeight + 0.1f);
    around.clear();
    others.clear();
    // Enough for a crowded corner, so that walking allocates nothing.
    around.reserve(64);
    others.reserve(16);
    for (const PhysicsShape* shape : world.Near(bounds, {.layers = ~ignored})) {
        if (shape == &self || !world.LayersCollide(self.Layer(), shape->Layer()) ||
            (self.Body() && shape->Body() == self.Body()) || IsCarried(*shape, self) || LetsPass(*shape, self))
            continue;
        if (shape->isCharacter)
            others.push_back(TooHighToClimb(shape->solid.WorldBounds(), stepHeight));
        else
            around.push_back({&shape->solid, shape->Box()});
    }
    for (const Solid& other : others) around.push_back({&other, other.WorldBounds()});
}

template <class Visit> void CharacterMover::VisitNear(Vec3 feet, Vec3 way, const Visit& visit) const {
    Bounds bounds{feet - Vec3(radius, 0, radius), feet + Vec3(radius, std::max(height, 2 * radius), radius)};
    bounds.Include(bounds.min + way);
    bounds.Include(bounds.max + way);
    bounds.Grow(SKIN);  // so that no rounding hides what it only touches
    for (const Near& near : around)
        if (near.box.Overlaps(bounds)) visit(*near.solid);
}

bool CharacterMover::Sweep(Vec3 feet, Vec3 direction, float distance, SolidHit& hit) const {
    const Vec3 foot = feet + Vec3(0, radius, 0);
    const float length = std::max(0.0f, height - 2 * radius);
    bool any = false;
    SolidHit one;
    VisitNear(feet, direction * distance, [&](const Solid& solid) {
        if (!solid.BlocksCapsule(foot, length, radius, direction, any ? hit.distance : distance, one)) return;
        hit = one;
        any = true;
    });
    return any;
}

Vec3 CharacterMover::LeaveOverlaps(Vec3 feet) const {
    const float length = std::max(0.0f, height - 2 * radius);
    for (int round = 0; round < 6; ++round) {
        Vec3 deepest(0);
        VisitNear(feet, Vec3(0), [&](const Solid& solid) {
            const Vec3 way = solid.PushOut(feet + Vec3(0, radius, 0), length, radius);
            if (glm::dot(way, way) > glm::dot(deepest, deepest)) deepest = way;
        });
        const float depth = glm::length(deepest);
        if (depth < 1e-4f) break;
        feet += deepest * ((depth + FOOT_SKIN) / depth);
    }
    return feet;
}

/// When the capsule's round end rests on an edge, the contact normal is slanted although the top is flat. So the slope
/// is measured a little behind the edge.
bool CharacterMover::IsWalkable(const SolidHit& hit, Vec3 feet) const {
    const float limit = std::cos(glm::radians(steepestSlope));
    if (hit.normal.y >= limit) return true;
    if (hit.normal.y <= 0.02f) return false;
    const Vec3 outwards = Normalized(AlongGround(hit.point - feet));
    const Vec3 above = hit.point + outwards * 0.02f + Vec3(0, 0.03f, 0);
    SolidHit top;
    for (const Near& near : around)
        if (near.solid->RayCast(above, -UP, 0.06f, top) && top.normal.y >= limit) return true;
    return false;
}

CharacterMover::Way CharacterMover::Slide(Vec3 feet, Vec3 horizontal, float highestStep) const {
    Way way{feet};
    Vec3 left = horizontal;
    Vec3 wall(0);
    for (int round = 0; round < 4; ++round) {
        const float length = glm::length(left);
        if (length < 1e-6f) break;
        const Vec3 direction = left / length;
        SolidHit hit;
        if (!Sweep(way.feet, direction, length + SKIN, hit)) {
            way.feet += left;
            return way;
        }
        const float free = std::clamp(hit.distance - SKIN, 0.0f, length);
        way.feet += direction * free;
        left -= direction * free;
        if (hit.normal.y > 0.02f && hit.point.y <= highestStep &&
            hit.normal.y >= std::cos(glm::radians(steepestSlope))) {
            // Go up the slope, with the same horizontal speed.
            const Vec3 flat(left.x, 0, left.z);
            left = flat - UP * (glm::dot(flat, hit.normal) / hit.normal.y);
            way.feet += hit.normal * FOOT_SKIN;
            continue;
        }
        way.blocked = true;
        const Vec3 flatNormal = Normalized(AlongGround(hit.normal));
        if (flatNormal == Vec3(0)) break;
        left.y = 0;
        left -= flatNormal * std::min(0.0f, glm::dot(left, flatNormal));
        // In a corner between two walls it stops: sliding along one would lead into the other.
        if (wall != Vec3(0) && glm::dot(left, wall) < -1e-6f) break;
        wall = flatNormal;
    }
    return way;
}

float CharacterMover::Rise(Vec3& feet, float distance) const {
    SolidHit hit;
    const float free = Sweep(feet, UP, distance, hit) ? std::max(0.0f, hit.distance - SKIN) : distance;
    feet.y += free;
    return free;
}

/// Goes down by up to `distance`. True when it lands on ground that is walkable and not above `highestGround`.
bool CharacterMover::Drop(Vec3& feet, float distance, float highestGround) const {
    float left = distance;
    for (int round = 0; round < 4 && left > 0; ++round) {
        SolidHit hit;
        if (!Sweep(feet, -UP, left + FOOT_SKIN, hit)) {
            feet.y -= left;
            return false;
        }
        const float free = std::clamp(hit.distance - FOOT_SKIN, 0.0f, left);
        feet.y -= free;
        left -= free;
        if (IsWalkable(hit, feet)) return hit.point.y <= highestGround;
        // Too steep to stand on: slip down along it.
        const Vec3 alongSlope = -UP + hit.normal * hit.normal.y;
        const float length = glm::length(alongSlope);
        if (length < 1e-4f) return true;
        const Vec3 direction = alongSlope / length;
        const float slip = left * length;
        const float way =
            Sweep(feet, direction, slip + FOOT_SKIN, hit) ? std::clamp(hit.distance - FOOT_SKIN, 0.0f, slip) : slip;
        if (way < 1e-5f) return true;  // wedged between two steep slopes, which hold it together
        feet += direction * way;
        left += direction.y * way;
    }
    return false;
}

CharacterMover::Result CharacterMover::Move(PhysicsWorld& world, const PhysicsShape& self, Vec3 feet, Vec3 displacement,
                                            bool grounded) {
    Gather(world, self, feet, displacement);
    feet = LeaveOverlaps(feet);
    const Vec3 horizontal(displacement.x, 0, displacement.z);
    const bool rises = displacement.y > (grounded ? SMALLEST_JUMP : 0);

    if (rises) Rise(feet, displacement.y);
    const float highestStep = feet.y + stepHeight;
    Way way = Slide(feet, horizontal, highestStep + glm::length(horizontal));
    if (way.blocked && grounded && !rises && horizontal != Vec3(0)) {
        // Try to climb a step: go up, forwards, and down again. This counts only when it leads farther than sliding
        // did, and ends on walkable ground.
        Vec3 raised = feet;
        const float lift = Rise(raised, stepHeight);
        Way over = Slide(raised, horizontal, highestStep);
        const auto advance = [&](const Way& one) { return glm::dot(one.feet - feet, horizontal); };
        if (advance(over) > advance(way) + 1e-7f) {
            Vec3 landed = over.feet;
            if (Drop(landed, lift + std::max(0.0f, over.feet.y - raised.y), highestStep + 1e-3f))
                way = {landed, over.blocked};
        }
    }

    Result result{way.feet, false, way.blocked};
    if (rises) return result;
    const float fall = -std::min(0.0f, displacement.y);
    Vec3 down = way.feet;
    if (grounded) {
        // Follow the ground downhill and down stairs. Where it is deeper than a step, the character falls.
        if (Drop(down, fall + stepHeight, ANY_HEIGHT)) {
            result.feet = down;
            result.grounded = true;
            return result;
        }
        down = way.feet;
    }
    result.grounded = Drop(down, fall, ANY_HEIGHT);
    result.feet = down;
    if (!result.grounded) {
        SolidHit hit;
        result.grounded = Sweep(down, -UP, GROUND_REACH, hit) && IsWalkable(hit, down);
    }
    return result;
}

bool CharacterMover::IsOnGround(PhysicsWorld& world, const PhysicsShape& self, Vec3 feet) {
    Gather(world, self, feet, Vec3(0));
    feet = LeaveOverlaps(feet);
    SolidHit hit;
    return Sweep(feet, -UP, GROUND_REACH, hit) && IsWalkable(hit, feet);
}

}  // namespace engine
