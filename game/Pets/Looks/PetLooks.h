#pragma once
// What shows on a pet's body: dirt, ice, and the glow of a teleport.

#include "engine/Prelude.h"
#include "engine/physics/Physics.h"
#include "engine/render/ModelRenderer.h"
#include "engine/tween/Tween.h"

/// Mud on the fur, from 0 to 1. A bath washes it off.
class DirtyScript final : public Component {
public:
    float dirty() const { return _dirty; }
    void SetDirty(float value);
    bool isClean() const { return _dirty < 0.3f; }
    void Clean();
    void Dirty();
    Event<> Cleaned, GotDirty;

    void OnStart() override;

    // Set in the template.
    std::vector<Ref<ModelRenderer>> renderers;  // empty: all renderers of the pet
    std::string dirtIntensityKey = "_DirtAlpha";
    float _dirty = 0;
    FIELDS(renderers, dirtIntensityKey, _dirty)

private:
    void Settle() { isClean() ? Clean() : Dirty(); }
};

/// A block of ice that grows round the pet and melts again.
class FrostPetScript final : public Component {
public:
    float Freeze() const { return _freeze; }
    void SetFreeze(float value);
    /// Grows or melts by itself; the level stays.
    void SetFreezeStatus(bool frozen);
    Vec3 CubeScale() const;

    void OnStart() override { SetFreeze(0); }
    void OnDisabled() override;

    // Set in the template.
    SceneEvent<> onFreeze, onUnfreeze;  // at level 0, at level 1
    Ref<Entity> _iceCubeTransform;
    float _minIceY = 0, _maxIceY = 1;  // the block's height as a scale, without and with ice
    float _tweenDuration = 1;
    FIELDS(onFreeze, onUnfreeze, _iceCubeTransform, _minIceY, _maxIceY, _tweenDuration)

private:
    void HideCube();
    Tween _tween;
    float _freeze = 0;
};

/// The wish of a frozen pet, which begins to thaw in an `UnfreezeArea`.
class IUnfreezes {
public:
    virtual ~IUnfreezes() = default;
    virtual void StartUnfreeze() = 0;
    /// Whether the pet is still stiff.
    virtual bool IsFrozen() const = 0;
};

/// A warm place: a frozen pet that comes in begins to thaw.
class UnfreezeArea final : public Component, public ITriggerListener {
public:
    void OnTriggerEnter(Collider& other) override;
};

/// Lets the pet and everything that it wears light up and fade while it teleports.
class CharacterFXController final : public Component {
public:
    void PlayTeleportEffect(float appearDuration, float disappearDuration);
    void OnDisabled() override { effectSequence.Finish(); }

private:
    void UseOverlay(bool on);
    void SetStrength(float strength);
    std::vector<Ref<ModelRenderer>> shining;
    Tween effectSequence;
};
