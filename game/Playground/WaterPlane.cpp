#include "game/Playground/WaterPlane.h"

#include "game/Effects/EffectsManager.h"
#include "game/Pets/Behaviours/DeviceBehaviours.h"
#include "game/Pets/Pet.h"

REGISTER(WaterPlane)

void WaterPlane::OnTriggerEnter(Collider& other) {
    const Ref<Item> item = other.GetInParents<Item>();
    if (!item || item->holder) return;
    Vec3 surface = item->GetEntity().Position();
    surface.y = GetEntity().Position().y + depth;
    const Ref<PetAI> mind = item->Get<PetAI>();
    if (mind && item->Get<IPoolMattressWish>()) {
        if (mattress) mattress->Apply(item, nullptr);
        return;
    }
    EffectsSystem::EffectsManager::Instance()->ActivateEffect(EffectsSystem::EffectType::WaterSplash, surface);
    const Ref<Pet> pet = item->Get<Pet>();
    // Clover is too large to swim and walks through the water by itself.
    const bool isWading = pet && pet->SkeletonType == SkeletonType::Catnap;
    if (!mind || isWading || item->Get<SwimmPoolBehaviour>() || mind->Condition()->teleporting()) return;
    const Ref<SwimmPoolBehaviour> swimming = item->GetEntity().Add<SwimmPoolBehaviour>();
    swimming->swimAnim = swimAnim;
    swimming->jumpAnim = jumpAnim;
    swimming->petShakingAnim = petShakingAnim;
    swimming->exitPoints = exitPoints;
    swimming->surface = surface.y;
    mind->AddBehavior(swimming);
}
