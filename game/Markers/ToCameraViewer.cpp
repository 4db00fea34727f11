#include "game/Markers/ToCameraViewer.h"

#include <algorithm>

#include "engine/physics/Physics.h"

REGISTER(ToCameraViewer)

void ToCameraViewer::OnCreated() {
    originalScale = GetEntity().LocalScale();
    startPosition = GetEntity().LocalPosition();
}

Vec3 ToCameraViewer::PlaceNow() const {
    const Vec3 here = GetEntity().Position();
    const Ref<Entity> below = target ? target : GetEntity().Parent();
    if (!below) return here;
    const Vec3 side = isFreezeXZ ? below->Position() : target ? here : below->PointToWorld(startPosition + shift);
    return {side.x, below->Position().y + height, side.z};
}

bool ToCameraViewer::IsBehindWall(Vec3 eye) {
    if (Time::RealNow() < nextLook) return isBehindWall;
    nextLook = Time::RealNow() + LOOK_AGAIN;
    static const uint32_t HOUSE = Layers::Mask({"Default"});
    constexpr float NEAR = 0.3f;  // metres: what it hangs on hides nothing
    const Vec3 way = GetEntity().Position() - eye;
    CastHit wall;
    return isBehindWall = glm::length(way) > NEAR && Physics::RayCast(eye, way, glm::length(way) - NEAR, wall, HOUSE);
}

void ToCameraViewer::OnLateFrame() {
    if (!camera) camera = CameraView::Main();
    if (!camera) return;
    GetEntity().SetPosition(PlaceNow());
    const Vec3 way = camera->GetEntity().Position() - GetEntity().Position();
    const Vec3 facing = Normalized(AlongGround(way)) * (isInverse ? -1.0f : 1.0f);
    if (facing != Vec3(0)) GetEntity().SetRotation(LookRotation(facing, UP));
    const float scale = isScaleWithDistance ? std::max(glm::length(way) + addedMagnutude, 0.0f) / 5 + 1 : 1;
    GetEntity().SetLocalScale(originalScale * (IsBehindWall(camera->GetEntity().Position()) ? 0 : scale));
}
