/*
 * Places a pet at the second start position, gives it a race wish and starts the runners together
 * after a short pause. The first racer comes in through SetFirst(), the second is made in Apply().
 * While secondWish is set, a newly asked pet is refused.
 */
#include "game/Playground/RaceWishSettings.h"

#include "game/Items/HandsAnimationSettings.h"
#include "game/Sound/SoundManager.h"
#include "game/Wishes/WishBehaviour.h"
#include "game/Wishes/WishesManager.h"

REGISTER(RaceWishSettings, InterfaceApplyItem)

bool RaceWishSettings::CanApply(Ref<Item> item) {
    // A refusal is not kept: a pet that is refused during a race may run the next one.
    if (!(item == prevItem) || !prevItemRes) {
        prevItem = item;
        prevItemRes = item && item->IsPet() && !secondWish;
    }
    return item && prevItemRes;
}

bool RaceWishSettings::MayRace(const Component& pet) {
    const Ref<WishBehaviour> wish = pet.Get<WishBehaviour>();
    // A pet without a wish may race; one whose wish is activated or silent may not.
    return !wish || !(wish->WasActivated || wish->Silent);
}

void RaceWishSettings::Apply(Ref<Item> item, Ref<IItemHolder> holder) {
    const Ref<Character> pet = item ? item->Get<Character>() : nullptr;
    if (!pet) return;
    if (holder) holder->Remove();
    pet->GetEntity().SetParent(nullptr);
    if (secondPetPos) pet->GetEntity().SetPlace(secondPetPos->Position(), secondPetPos->Rotation());
    if (secondWish || !MayRace(*pet)) return;
    const Ref<WishBehaviour> placed = WishesManager::Instance()->ScheduleWish(wishTemplate, pet, true);
    // The cast gives null for a wish that is no racer; firstWish can then still start alone.
    secondWish = placed && placed->valid ? dynamic_cast<IRacer*>(placed.Get()) : nullptr;
    if (secondWish || firstWish) StartRoutine(Start());
    onApply(item);
}

Routine RaceWishSettings::Start() {
    AWAIT(Seconds(0.5));
    if (firstWish) firstWish->StartNow(mainLine);
    if (secondWish) secondWish->StartNow(secondLine);
    SoundManager::Instance()->PlaySound(AudioClipID::racing_start, false, EntityRef());
}
