#include "game/Pets/Looks/PetLooks.h"

#include <algorithm>

REGISTER(DirtyScript)
REGISTER(FrostPetScript)
REGISTER(UnfreezeArea)
REGISTER(CharacterFXController)

// ---- dirt ----

void DirtyScript::OnStart() { CallLater(this, 1, Callback<>(this, &DirtyScript::Settle)); }

void DirtyScript::SetDirty(float value) {
    _dirty = value;
    if (renderers.empty()) renderers = GetAllInChildren<ModelRenderer>(true);
    if (renderers.empty()) Log::Error(this, "The cashed materials for dirt controller is still null");
    for (const Ref<ModelRenderer>& one : renderers)
        if (one) one->SetFloat(dirtIntensityKey, _dirty);
}

void DirtyScript::Clean() {
    SetDirty(0);
    Cleaned();
}

void DirtyScript::Dirty() {
    SetDirty(1);
    GotDirty();
}

// ---- ice ----

Vec3 FrostPetScript::CubeScale() const {
    const Vec3 now = _iceCubeTransform ? _iceCubeTransform->LocalScale() : Vec3(1);
    return {now.x, _minIceY + _freeze * (_maxIceY - _minIceY), now.z};
}

void FrostPetScript::SetFreeze(float value) {
    _freeze = std::clamp(value, 0.0f, 1.0f);
    if (_iceCubeTransform) {
        _iceCubeTransform->SetActive(_freeze > 0);
        _iceCubeTransform->SetLocalScale(CubeScale());
    }
    if (_freeze == 0) onFreeze();
    if (_freeze == 1) onUnfreeze();
}

void FrostPetScript::SetFreezeStatus(bool frozen) {
    _tween.Stop();
    if (!_iceCubeTransform) return;
    if (frozen) _iceCubeTransform->SetActive(true);
    const Vec3 now = _iceCubeTransform->LocalScale();
    _tween = Tween::Scale(_iceCubeTransform, {now.x, frozen ? _maxIceY : _minIceY, now.z}, _tweenDuration)
                 .With(Ease::Linear);
    if (!frozen) _tween.Then(Callback<>(this, &FrostPetScript::HideCube));
}

void FrostPetScript::HideCube() { _iceCubeTransform->SetActive(false); }

void FrostPetScript::OnDisabled() {
    _tween.Stop();
    if (!Application::Quitting()) SetFreeze(0);
}

void UnfreezeArea::OnTriggerEnter(Collider& other) {
    if (const Ref<IUnfreezes> frozen = other.GetInChildren<IUnfreezes>()) frozen->StartUnfreeze();
}

// ---- teleport ----

void CharacterFXController::PlayTeleportEffect(float appearDuration, float disappearDuration) {
    effectSequence.Finish();
    UseOverlay(true);
    const auto glow = [this](float from, float to) {
        return [this, from, to](float share) { SetStrength(from + (to - from) * share); };
    };
    Sequence sequence;
    sequence.Append(Tween::Share(this, disappearDuration, glow(0, 1)))
        .Append(Tween::Share(this, appearDuration, glow(1, 0)));
    sequence.Then(Callback<>(this, [this] { UseOverlay(false); }));
    effectSequence = sequence;
}

void CharacterFXController::UseOverlay(bool on) {
    if (on) shining = GetAllInChildren<ModelRenderer>(true);
    for (const Ref<ModelRenderer>& one : shining) {
        if (!one) continue;
        one->SetFloat("_UseOverlay", on ? 1 : 0);
        if (on) one->SetColor("_OverlayColor", Color(1, 1, 1, 0));
    }
    if (on) SetStrength(0);
}

void CharacterFXController::SetStrength(float strength) {
    static const std::string property = "_OverlayStrength";
    for (const Ref<ModelRenderer>& one : shining)
        if (one) one->SetFloat(property, strength);
}
