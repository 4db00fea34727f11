#include "game/Pets/StepDetectors.h"

#include "engine/physics/Physics.h"

REGISTER(StepDownDetector)
REGISTER(StepUpDetector)

void StepDownDetector::OnStep() {
    if (!raycastPoint || !groundPoint) return;
    const uint32_t mask = Layers::Mask({layer});
    const Vec3 from = raycastPoint->Position(), ahead = GetEntity().Forward();
    CastHit hit;
    if (Physics::SphereCast(from, radius, -UP, DEPTH, hit, mask)) {
        if (hit.point.y < groundPoint->Position().y - LEAST_STEP) onFound(hit.point);
    } else if (!Physics::RayCast(from - ahead * 0.3f, ahead, 0.8f, hit, mask)) {
        onFound(from - UP * DEPTH);  // neither ground nor a wall: the drop is deeper than the ray
    }
}

void StepUpDetector::OnStep() {
    if (!raycastPoint) return;
    const uint32_t mask = Layers::Mask({layer});
    const Vec3 from = raycastPoint->Position(), ahead = raycastPoint->Forward(), right = raycastPoint->Right();
    CastHit before, left, beside;
    const bool isWall = Physics::RayCast(from, ahead, 1, before, mask) &&
                        Physics::RayCast(from, Normalized(ahead - right), 1.5f, left, mask) &&
                        Physics::RayCast(from, Normalized(ahead + right), 1.5f, beside, mask);
    if (!isWall) return;
    Vec3 edge = before.point;
    CastHit hit;
    for (int probe = 0; probe < MOST_PROBES; ++probe) {
        if (Physics::RayCast(edge - ahead * 0.01f + UP * PROBE_HEIGHT, ahead, 0.1f, hit, mask)) {
            edge = hit.point;
            continue;
        }
        const Vec3 above = edge + ahead * 0.05f + UP * PROBE_HEIGHT;
        if (Physics::RayCast(above, -UP, 2 * PROBE_HEIGHT, hit, mask)) edge = hit.point;
        return onFound(edge);
    }
}
