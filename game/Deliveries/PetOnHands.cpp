#include "game/Deliveries/PetOnHands.h"

#include "game/Sound/SoundManager.h"

REGISTER(Game::Scripts::Cat::PetOnHands)

namespace Game::Scripts::Cat {

bool PetOnHands::SetPetOnHands(Ref<Pet> pet) {
    const Ref<Item> item = pet->Get<Item>();
    if (existAfterSpawnPoint) pet->GetEntity().SetPosition(existAfterSpawnPoint->Position());
    if (!item) return false;
    takeItemAbility->LeaveCurrentItem();  // also cancels taking an item that the paws were just reaching for
    takeItemAbility->InteractWith(item);
    glitter.Stop();
    glitter = StartRoutine(SpawnVfx());
    return true;
}

Routine PetOnHands::SpawnVfx() {
    AWAIT(Seconds(secondsDelayToVfx));
    const Ref<Entity> pivot = takeItemAbility->pivotTransform;
    if (spawnOnHandsVfx && pivot) {
        const Vec3 place = pivot->Position() + pivot->Forward() * distanceFromItemPosition;
        DestroyLater(Clone(spawnOnHandsVfx, place, pivot->Rotation(), pivot), 3);
    }
    AWAIT(Seconds(delayForSounds));
    SoundManager::Instance()->PlaySound(AudioClipID::lootbox_waiting_idle, false, EntityRef());
}

}  // namespace Game::Scripts::Cat
