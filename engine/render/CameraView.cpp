#include "engine/render/CameraView.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/audio/Audio.h"
#include "engine/content/Content.h"
#include "engine/core/Clock.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Layers.h"

namespace engine {

REGISTER(CameraView)
REGISTER(SceneLight)

namespace {
std::vector<CameraView*> shownCameras;
std::vector<SceneLight*> shownLights;
Vec2 pretendedSize{1280, 720};
}  // namespace

Vec2 ScreenSize::Get() {
    if (const Window* window = Window::Current()) return {float(window->Width()), float(window->Height())};
    return pretendedSize;
}

void ScreenSize::Pretend(Vec2 size) { pretendedSize = size; }

const std::vector<CameraView*>& CameraView::Shown() { return shownCameras; }

Ref<CameraView> CameraView::Main() {
    for (CameraView* camera : shownCameras)  // sorted by order
        if (camera->picture.empty()) return camera;
    return nullptr;
}

void CameraView::OnEnabled() {
    const auto place = std::upper_bound(shownCameras.begin(), shownCameras.end(), this,
                                        [](const CameraView* a, const CameraView* b) { return a->order < b->order; });
    shownCameras.insert(place, this);
}

void CameraView::OnDisabled() { std::erase(shownCameras, this); }

void CameraView::Check(ContentCheck& check) const {
    check.That(fieldOfView > 0 && fieldOfView < 170, "fieldOfView must lie between 0 and 170");
    check.That(near > 0 && far > near, "near must be above 0 and below far");
    check.That(light.empty() || Palette::Get().Light(light).name == light, "no light '" + light + "' in the palette");
}

float CameraView::Aspect() const {
    const Vec2 size = picture.empty() ? ScreenSize::Get() : pictureSize;
    return size.x / std::max(size.y, 1.0f);
}

Vec3 CameraView::ToViewport(Vec3 world) const {
    const Vec3 seen = GetEntity().DirectionToLocal(world - GetEntity().Position());
    const float height = std::tan(glm::radians(fieldOfView) / 2) * std::max(std::abs(seen.z), 1e-4f);
    const float width = height * Aspect();
    return {0.5f + shift.x + seen.x / (2 * width), 0.5f + shift.y + seen.y / (2 * height), seen.z};
}

Vec3 CameraView::ToScreen(Vec3 world) const {
    const Vec3 at = ToViewport(world);
    const Vec2 size = picture.empty() ? ScreenSize::Get() : pictureSize;
    return {at.x * size.x, at.y * size.y, at.z};
}

ViewRay CameraView::RayThrough(Vec2 viewport) const {
    viewport -= shift;
    const float height = std::tan(glm::radians(fieldOfView) / 2);
    const Vec3 direction((viewport.x * 2 - 1) * height * Aspect(), (viewport.y * 2 - 1) * height, 1);
    return {GetEntity().Position(), GetEntity().DirectionToWorld(Normalized(direction))};
}

ViewRay CameraView::RayThroughScreen(Vec2 pixel) const {
    return RayThrough(pixel / (picture.empty() ? ScreenSize::Get() : pictureSize));
}

uint32_t CameraView::LayerMask() const {
    uint32_t mask = layers.empty() ? Layers::ALL : 0;
    for (const std::string& layer : layers) mask |= 1u << Layers::Index(layer);
    for (const std::string& layer : hidden) mask &= ~(1u << Layers::Index(layer));
    return mask;
}

Shot CameraView::TakeShot() const {
    const Entity& entity = GetEntity();
    const Vec3 eye = entity.Position();
    const Mat4 place = glm::translate(Mat4(1), eye) * glm::mat4_cast(entity.Rotation());
    Shot shot = Shot::From(place, fieldOfView, Aspect(), near, far);
    shot.projection = glm::translate(Mat4(1), Vec3(shift * 2.0f, 0)) * shot.projection;
    shot.layers = LayerMask();
    const SceneLight* scene = SceneLight::Current();
    shot.light = light.empty() && scene ? &scene->setup : &Palette::Get().Light(light);
    if (scene)
        for (const float height : scene->storeys) {
            if (eye.y >= height)
                shot.shadowLow = std::max(shot.shadowLow, height - 0.3f);
            else
                shot.shadowHigh = std::min(shot.shadowHigh, height - 0.3f);
        }
    if (isBackgroundClear) shot.background = picture.empty() ? Shot::Background::LastShot : Shot::Background::Nothing;
    shot.time = float(std::fmod(Time::Now(), 1000.0));
    return shot;
}

/// The player hears from where it sees.
static void TellListener() {
    if (const Ref<CameraView> eyes = CameraView::Main())
        Audio::SetListener(eyes->GetEntity().Position(), eyes->GetEntity().Rotation());
}
STAGE_HOOK(Stage::AfterFrame, TellListener)

SceneLight* SceneLight::Current() { return shownLights.empty() ? nullptr : shownLights.back(); }
void SceneLight::OnEnabled() {
    setup = Palette::Get().Light(light);
    shownLights.push_back(this);
}
void SceneLight::OnDisabled() { std::erase(shownLights, this); }

void SceneLight::Check(ContentCheck& check) const {
    check.That(light.empty() || Palette::Get().Light(light).name == light, "no light '" + light + "' in the palette");
}

}  // namespace engine
