#include "game/Effects/Spot.h"

#include "engine/tween/Tween.h"

REGISTER(EffectsSystem::Spot)
REGISTER(EffectsSystem::DirtySpot, EffectsSystem::Spot)
REGISTER(EffectsSystem::WaterSpot, EffectsSystem::Spot)

namespace EffectsSystem {

void Spot::Appear(Vec3 position, Quat rotation, bool randomRot) {
    if (_inProcess) return;
    isActive = true;
    GetEntity().SetActive(true);
    GetEntity().SetPlace(position, randomRot ? rotation * FromEuler({0, float(Random::Range(0, 360)), 0}) : rotation);
    Scale(Vec3(0), _defaultScale, _appearTime, Callback<>(this, &Spot::Live));
}

void Spot::Live() {
    _inProcess = false;
    _liveTween.Stop();
    if (_liveTime > 0) _liveTween = CallLaterReal(this, _liveTime, Callback<>(this, &Spot::Disappear));
}

void Spot::Disappear() {
    if (_inProcess) return;
    _liveTween.Stop();
    Scale(_defaultScale, Vec3(0), _disappearTime, Callback<>(this, &Spot::Vanish));
}

void Spot::Vanish() {
    _inProcess = isActive = false;
    onDisappearComplete(this);
    GetEntity().SetActive(false);
}

void Spot::Scale(Vec3 from, Vec3 to, float seconds, Callback<> onDone) {
    const Ref<Entity> image = Image();
    if (seconds <= 0) {
        image->SetLocalScale(to);
        return onDone();
    }
    _inProcess = true;
    image->SetLocalScale(from);
    Tween::Scale(image, to, seconds).Then(std::move(onDone));
}

void Spot::OnDisabled() {
    _liveTween.Stop();
    if (!_inProcess) return;
    Tween::StopAllOf(Image().Get());
    _inProcess = false;
}

}  // namespace EffectsSystem
