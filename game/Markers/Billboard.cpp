#include "game/Markers/Billboard.h"

#include <algorithm>

#include "engine/ui/Interface.h"
#include "game/Markers/ScreenProjection.h"
#include "game/Scenes/SceneObject.h"

void Billboard::Initialize(const Look& look) {
    target = look.target;
    shift = look.shift;
    background->color = look.color;
    background->picture = look.picture;
    Emphasize();
}

void Billboard::Emphasize() {
    if (animator && GetEntity().Active()) animator->Play();
}

void Billboard::OnLateFrame() {
    if (!cam)
        if (const Ref<Entity> eye = SceneObject::Find<Entity>("PlayerCamera")) cam = eye->Get<CameraView>();
    if (!cam) cam = CameraView::Main();
    if (!cam) return;
    if (!target) return GetEntity().SetActive(false);

    Entity& entity = GetEntity();
    const Entity& eye = cam->GetEntity();
    const Vec3 place = target->PointToWorld(shift);
    if (!WaitAtEdge(place)) {
        const float distance = glm::distance(place, eye.Position());
        const float growth = scaleWithDist ? std::max(distance - scaleFactor, 0.0f) / scaleFactor + 1 : 1.0f;
        entity.SetLocalScale(originalScale * std::min(growth, distance / CLOSE));
        const float height = background->Get<Element>()->Size().y * entity.Scale().y;
        entity.SetPosition(place + UP * (height * 0.5f));
        background->angle = 0;
    }
    // The front of a canvas in the world looks along its forward; the eye sees it upright.
    entity.SetRotation(eye.Rotation());
}

bool Billboard::WaitAtEdge(Vec3 place) {
    const ScreenProjection seen(*cam, place, Interface::Unit(), edgeGap);
    if (seen.ratio <= 1 && seen.facing > BESIDE) return false;
    const Vec2 middle = seen.size / 2.0f;
    Vec2 screen = middle + seen.offset / std::max(seen.ratio, 1.0f);
    if (seen.facing <= BESIDE || std::abs(seen.offset.x) > middle.x - edgeGap) {
        // Between the HUD's buttons and its sticks, one beside the other.
        const int before = CountAtEdge(seen.side);
        screen = {middle.x + seen.side * (middle.x - edgeGap - float(before) * background->Get<Element>()->Size().x),
                  seen.size.y * (seen.side > 0 ? FREE_HEIGHT_RIGHT : FREE_HEIGHT_LEFT)};
    }
    const ViewRay ray = cam->RayThrough(screen / seen.size);
    GetEntity().SetLocalScale(originalScale);
    GetEntity().SetPosition(ray.origin + ray.direction * (EDGE_DISTANCE / glm::dot(ray.direction, cam->GetEntity().Forward())));
    const Vec2 out = screen - middle;
    background->angle = std::abs(out.x) > std::abs(out.y) ? (out.x > 0 ? -90.0f : 90.0f) : (out.y > 0 ? 180.0f : 0.0f);
    return true;
}

int Billboard::CountAtEdge(float side) {
    static int64_t frame = -1;
    static int counts[2];
    if (frame != Time::FrameCount()) counts[0] = counts[1] = 0;
    frame = Time::FrameCount();
    return counts[side > 0]++;
}

REGISTER(Billboard)
