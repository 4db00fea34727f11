#include "game/Markers/ToCameraViewer.h"

#include <algorithm>

#include "game/Common/InSight.h"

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

void ToCameraViewer::OnLateFrame() {
    if (!camera) camera = CameraView::Main();
    if (!camera) return;
    GetEntity().SetPosition(PlaceNow());
    const Vec3 way = camera->GetEntity().Position() - GetEntity().Position();
    const Vec3 facing = Normalized(AlongGround(way)) * (isInverse ? -1.0f : 1.0f);
    if (facing != Vec3(0)) GetEntity().SetRotation(LookRotation(facing, UP));
    const float scale = isScaleWithDistance ? std::max(glm::length(way) + addedMagnutude, 0.0f) / 5 + 1 : 1;
    GetEntity().SetLocalScale(
        originalScale * (IsInSight(camera->GetEntity().Position(), GetEntity().Position(), &GetEntity()) ? scale : 0));
}
