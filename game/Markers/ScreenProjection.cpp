#include "game/Markers/ScreenProjection.h"

#include <algorithm>

ScreenProjection::ScreenProjection(const CameraView& camera, Vec3 world, float pixelsPerUnit, float gap) : gap(gap) {
    const Entity& eye = camera.GetEntity();
    const Vec3 direction = Normalized(world - eye.Position());
    const Vec3 viewport = camera.ToViewport(world);
    size = ScreenSize::Get() / pixelsPerUnit;
    point = Vec2(viewport) * size;
    offset = (Vec2(viewport) - 0.5f) * size;
    const Vec2 share = glm::abs(offset) / (size / 2.0f - gap);
    ratio = std::max(share.x, share.y);
    facing = glm::dot(direction, eye.Forward());
    side = glm::dot(direction, eye.Right()) < 0 ? -1.0f : 1.0f;
    isBehind = ratio > 1.2f || facing < 0.01f;
}
