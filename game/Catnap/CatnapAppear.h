#pragma once
#include "engine/render/ParticleEffect.h"
#include "engine/tween/Tween.h"
#include "game/Catnap/CatnapAI.h"

/// Shows how the creature comes and goes: the chair's lever tips, gas puffs out, the toy on the chair shakes and
/// vanishes, and the creature stands there. At the end the same happens in reverse.
class CatnapAppear final : public Component {
public:
    void Appear(Callback<> onCatSpawn);
    /// Lets the creature leave by itself. `onGone` is called when it has left.
    void StartDeactivate(Callback<> onGone);
    /// Removes the creature at once.
    void DeactivateImmediately();

    void OnDestroyed() override;

    // Set in the scene.
    Ref<Entity> _spawnPoint, _catnapTemplate, _toy;
    Ref<ParticleEffect> _gas;
    float _delayToSpawn = 1, _leverAnimationDuration = 1, _toyAnimationDuration = 1;  // seconds
    Ref<Entity> _lever, _targetLeverTransform;
    Ref<AudioClip> _gasAudioClip = AudioClip::Named("catnap_gas"),
                   _catnapMeowAudioClip = AudioClip::Named("catnap_meow_came_up");
    // Passed on to each new creature.
    Ref<Entity> _homeEntryBlockerTemplate, _deactivationPoint;
    FIELDS(_spawnPoint, _catnapTemplate, _toy, _gas, _delayToSpawn, _leverAnimationDuration, _toyAnimationDuration,
           _lever, _targetLeverTransform, _gasAudioClip, _catnapMeowAudioClip, _homeEntryBlockerTemplate,
           _deactivationPoint)
    void Check(ContentCheck& check) const override { check.Needs(_catnapTemplate, "_catnapTemplate"); }

private:
    Routine Summon(Callback<> onCatSpawn);
    void MoveLever(Vec3 position, Quat rotation);
    void Spawn();
    Vec3 FreePlace(const Entity& wanted) const;
    Ref<Entity> catnap;
    Ref<CatnapAI> mind;
    RoutineHandle summoning;
    Callback<> gone;
};
