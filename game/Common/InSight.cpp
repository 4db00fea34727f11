#include "game/Common/InSight.h"

#include <algorithm>
#include <array>

#include "game/Common/Within.h"

bool IsInSight(Vec3 eye, Vec3 point, const Entity* thing, CastHit* before) {
    // Pets and what can be carried are left out: people look round them.
    static const uint32_t FIXED = Layers::Mask({"Default", "Interactable", "NonInteractable"});
    // Metres. A ball sees nothing through the slit at a door's hinge. Before the point it stops, or it would meet the
    // floor on which a thing lies.
    constexpr float BALL = 0.03f, STOPS = 0.15f;
    std::array<CastHit, 32> hits;
    const int count =
        Physics::SphereCast(eye, BALL, point - eye, glm::distance(eye, point) - STOPS, hits, FIXED, Triggers::Include);
    const auto isHiding = [&](const CastHit& hit) {
        const Entity& other = *hit.entity;
        if (hit.distance == 0) return false;  // the eye is in it, and models are not visible from within
        if (hit.collider->IsTrigger()) {
            const Ref<IOpenLeaves> door = other.GetInParents<IOpenLeaves>();
            if (!door || !door->Hides(other)) return false;
        }
        return !thing ||
               !(&other == thing || other.IsBelow(*thing) || thing->IsBelow(other) || IsWithin(*thing, other));
    };
    const auto end = hits.begin() + count, hiding = std::find_if(hits.begin(), end, isHiding);
    if (before && hiding != end) *before = *hiding;
    return hiding == end;
}

bool IsInSight(Vec3 eye, const Entity& thing) {
    constexpr float QUARTER = 0.25f;  // of its size. A sliver beside a door frame is not seen
    const Ref<Collider> body = thing.GetInChildren<Collider>();
    if (!body) return IsInSight(eye, thing.Position(), &thing);
    const Bounds bounds = body->WorldBounds();
    const Vec3 middle = bounds.Center(), reach = (bounds.max - bounds.min) * QUARTER;
    const Vec3 aside = Normalized(glm::cross(middle - eye, UP)), side = aside * glm::dot(glm::abs(aside), reach);
    return IsInSight(eye, middle, &thing) || IsInSight(eye, middle + UP * reach.y, &thing) ||
           IsInSight(eye, middle + side, &thing) || IsInSight(eye, middle - side, &thing);
}
