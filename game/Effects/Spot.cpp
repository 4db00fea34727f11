#include "game/Effects/Spot.h"

#include "engine/render/ModelRenderer.h"

REGISTER(EffectsSystem::Spot)
REGISTER(EffectsSystem::DirtySpot, EffectsSystem::Spot)
REGISTER(EffectsSystem::WaterSpot, EffectsSystem::Spot)

namespace EffectsSystem {

void Spot::Appear(Vec3 position, Quat rotation, bool randomRot) {
    if (_inProcess) return;
    isActive = true;
    GetEntity().SetActive(true);
    GetEntity().SetPlace(position, randomRot ? rotation * FromEuler({0, float(Random::Range(0, 360)), 0}) : rotation);
    Grow(0, 1, _appearTime, Callback<>(this, &Spot::Live));
}

void Spot::Live() {
    _inProcess = false;
    if (_liveTime > 0) _liveTween = CallLaterReal(this, _liveTime, Callback<>(this, &Spot::Disappear));
}

void Spot::Disappear() {
    if (_inProcess) return;
    _liveTween.Stop();
    Grow(1, 0, _disappearTime, Callback<>(this, &Spot::Vanish));
}

void Spot::Vanish() {
    _inProcess = isActive = false;
    onDisappearComplete(this);
    GetEntity().SetActive(false);
}

void Spot::Grow(float from, float to, float seconds, Callback<> onDone) {
    Show(seconds > 0 ? from : to);
    if (seconds <= 0) return onDone();
    _inProcess = true;
    const auto grow = [this, from, to](float share) { Show(Blend(from, to, share)); };
    growth = Tween::Share(this, seconds, grow).Then(std::move(onDone));
}

void Spot::Show(float share) {
    Image()->SetLocalScale(_defaultScale * share);
    const Ref<ModelRenderer> look = _isTransparency ? Image()->Get<ModelRenderer>() : nullptr;
    if (look) look->SetFloat("_Transparency", 1 - share);
}

void Spot::OnDisabled() {
    _liveTween.Stop();
    growth.Stop();
    _inProcess = false;
}

}  // namespace EffectsSystem
