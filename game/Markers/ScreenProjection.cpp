#include "game/Markers/ScreenProjection.h"

#include <algorithm>
#include <cmath>

ScreenProjection::ScreenProjection(const CameraView& camera, Vec3 world, float pixelsPerUnit, float gap)
    : camera(camera), gap(gap), way(world - camera.GetEntity().Position()) {
    const Vec3 viewport = camera.ToViewport(world), direction = camera.GetEntity().DirectionToLocal(Normalized(way));
    size = ScreenSize::Get() / pixelsPerUnit;
    point = Vec2(viewport) * size;
    offset = (Vec2(viewport) - 0.5f) * size;
    const Vec2 share = glm::abs(offset) / (size / 2.0f - gap);
    ratio = std::max(share.x, share.y);
    facing = direction.z;
    side = direction.x < 0 ? -1.0f : 1.0f;
}

Vec2 ScreenProjection::Place() const {
    if (ratio > 1.2f || facing < 0.01f) return FarAway(size);
    return Blend({size.x * (side + 1) / 2 - gap * side, size.y / 2}, point, FacingBlend());
}

float ScreenProjection::HeightAtEdge() const {
    const Entity& eye = camera.GetEntity();
    const float slope = std::tan(glm::radians(camera.fieldOfView) / 2);
    const Vec3 edge = AlongGround(eye.Forward()) + eye.Right() * slope * camera.Aspect();
    const Vec3 turned = Normalized(edge) * glm::length(AlongGround(way)) + UP * way.y;
    return glm::dot(turned, eye.Up()) / std::max(glm::dot(turned, eye.Forward()), 0.01f) / slope * size.y / 2;
}
