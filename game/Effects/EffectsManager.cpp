#include "game/Effects/EffectsManager.h"

REGISTER(EffectsSystem::EffectsData)
REGISTER(EffectsSystem::EffectsManager)

namespace EffectsSystem {

Routine EffectsManager::InitializeAsync() {
    Scenes::OnUnloaded().Add(this, &EffectsManager::Clear);
    isInitialized = true;
    co_return;
}

void EffectsManager::Clear() {
    if (_effectsParent) Destroy(_effectsParent);
}

Ref<Entity> EffectsManager::Parent() {
    if (!_effectsParent) _effectsParent = Entity::New(_parentName);
    return _effectsParent;
}

/// Returns an effect that `isFree`, or makes a new copy. Removes destroyed ones from the list. Null without a template.
template <class Type, class T, class IsFree>
static Ref<T> FreeCopy(std::vector<Ref<T>>& created,
                       const Module::General::SerializableDictionary<Type, Ref<T>>& templates, Type type,
                       const Ref<Entity>& parent, const IsFree& isFree) {
    std::erase_if(created, [](const Ref<T>& one) { return !one; });
    for (const Ref<T>& one : created)
        if (isFree(*one)) return one;
    const Ref<T>* original = templates.Find(type);
    if (!original || !*original) {
        Log::Error(Format("The key - {0} in missing", EnumName(type)));
        return nullptr;
    }
    return created.emplace_back(CloneOf(*original, parent));
}

Ref<ParticleEffect> EffectsManager::ActivateEffect(EffectType effectType, Vec3 position, Quat rotation) {
    if (effectType == EffectType::None || !isInitialized || !_effectsData) return nullptr;
    const Ref<ParticleEffect> effect =
        FreeCopy(_createdParticleEffects[effectType], _effectsData->EffectTemplates, effectType, Parent(),
                 [](const ParticleEffect& one) { return !one.IsPlaying(); });
    if (!effect) return nullptr;
    effect->GetEntity().SetPlace(position, rotation);
    effect->GetEntity().SetActive(true);
    effect->Play();
    return effect;
}

Ref<Spot> EffectsManager::SpotAppear(SpotType spotType, Vec3 position, Quat rotation) {
    if (spotType == SpotType::None || !isInitialized || !_effectsData) return nullptr;
    const Ref<Spot> spot = FreeCopy(_createdSpots[spotType], _effectsData->SpotTemplates, spotType, Parent(),
                                    [](const Spot& one) { return !one.IsActive(); });
    if (!spot) return nullptr;
    spot->onDisappearComplete.RemoveAll(this, &EffectsManager::TakeBack);
    spot->onDisappearComplete.Add(this, &EffectsManager::TakeBack);
    spot->Appear(position, rotation, true);
    return spot;
}

}  // namespace EffectsSystem
