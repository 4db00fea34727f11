#pragma once
#include "engine/render/ParticleEffect.h"
#include "engine/tween/Tween.h"
#include "game/Catnap/CatnapAI.h"

/// The chair's machinery: a lever tips, gas puffs out, the toy shakes and is gone,
/// and the creature stands there. Later the other way round.
class CatnapAppear final : public Component {
public:
    void Appear(Callback<> onCatSpawn);
    /// Lets it leave by itself. `onGone` comes when it is away.
    void StartDeactivate(Callback<> onGone);
    /// Takes it away at once.
    void DeactivateImmediately();

    void OnDestroyed() override;

    // Set in the scene.
    Ref<Entity> _spawnPoint, _catnapTemplate, _toy;
    Ref<ParticleEffect> _gas;
    float _delayToSpawn = 1, _leverAnimationDuration = 1, _toyAnimationDuration = 1;  // seconds
    Ref<Entity> _lever, _targetLeverTransform;
    Ref<AudioClip> _gasAudioClip = AudioClip::Named("catnap_gas"),
                   _catnapMeowAudioClip = AudioClip::Named("catnap_meow_came_up");
    // What the house tells the new creature.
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
