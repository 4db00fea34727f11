/*
 * Seats a pet on a swing, rocks the seat for swingTime seconds and lets it come softly to rest.
 * Apply() sets isSwinging and a timer, and OnFrame() turns that flag into a growing or fading
 * strength. Seat and movement are separate: the pet may stay when the swing stops, and the swing
 * may go on when the pet is taken.
 */
#include "game/Playground/Swing.h"

#include <cmath>

#include "game/Items/HandsAnimationSettings.h"
#include "game/Pets/Pet.h"
#include "game/Sound/SoundManager.h"

REGISTER(Swing, InterfaceApplyItem)
REGISTER(BrokenSwing, InterfaceApplyItem)

void Swing::OnStart() {
    if (seat && placePoint) placePoint->SetParent(seat);
}

/// False also when its pet was destroyed or brought elsewhere.
bool Swing::IsTaken() const { return currentPet && placePoint && currentPet->GetEntity().IsBelow(*placePoint); }

bool Swing::CanApply(Ref<Item> item) { return item && item->IsPet() && !IsTaken(); }

void Swing::Apply(Ref<Item> item, Ref<IItemHolder> holder) {
    const Ref<Pet> pet = item ? item->Get<Pet>() : nullptr;
    if (!pet || !CanApply(item) || !placePoint) return;
    if (holder) holder->Remove();
    currentPet = item;
    pet->GetEntity().SetParent(placePoint);
    pet->GetEntity().SetPlace(placePoint->Position(), placePoint->Rotation());
    const Ref<PetAI> mind = pet->Get<PetAI>();
    if (const Ref<ISwingWish> wish = pet->Get<ISwingWish>()) {
        wish->OnSwing(this);
    } else if (mind) {
        onSwingBehaviour->swing = this;
        mind->AddBehavior(onSwingBehaviour);
        item->busy = true;
        onSwingBehaviour->SetPet(mind);
    }
    // Removing the handler first keeps it from being added twice for the same pet.
    item->onTake.RemoveAll(this, &Swing::PetTaked);
    item->onTake.Add(this, &Swing::PetTaked);
    isSwinging = true;
    if (SoundId < 0) SoundId = SoundManager::Instance()->PlaySound(AudioClipID::swing_noise, true, EntityRef());
    // The old timer is dropped, so the full swingTime counts from the latest pet.
    stopping.Stop();
    stopping = CallLater(this, swingTime, Callback<>(this, &Swing::StopSwing));
    onApply(item);
}

void Swing::StopSwing() {
    isSwinging = false;
    stopping.Stop();
    SoundManager::Stop(SoundId);
}

void Swing::OnFrame() {
    // The frame in which strength reaches 0 still runs to the end and sets the seat level; only
    // later frames stop here.
    if (!seat || (!isSwinging && strength == 0)) return;
    constexpr float easing = 1.2f;  // seconds to full swing, and back to rest
    strength = Clamp01(strength + (isSwinging ? 1 : -1) * Time::Delta() / easing);
    phase = strength == 0 ? 0 : std::fmod(phase + Time::Delta() / period, 1.0f);
    // The strength is smoothed at both ends: 0.25 becomes about 0.16, so 25 degrees shrink to
    // about 4.
    const float swing = std::sin(phase * 2 * glm::pi<float>()) * strength * strength * (3 - 2 * strength);
    seat->SetLocalRotation(FromEuler({angle * swing, 0, 0}));
}

void Swing::PetTaked(Ref<Item> item) {
    const Ref<ISwingWish> wish = item->Get<ISwingWish>();
    // The seat is freed before the wish hears of it, so the wish finds the swing without its pet.
    Remove(item);
    if (wish) wish->Taked(this);
}

void Swing::Remove(Ref<Item> item) {
    // A pet that sat here earlier cannot free the seat of the present one.
    if (!item || !(item == currentPet)) return;
    item->onTake.RemoveAll(this, &Swing::PetTaked);
    currentPet = nullptr;
}

void BrokenSwing::Apply(Ref<Item> item, Ref<IItemHolder> holder) {
    if (!CanApply(item)) return;
    if (holder) holder->Remove();
    item->GetEntity().SetParent(nullptr);
    if (placePoint) item->GetEntity().SetPlace(placePoint->Position(), placePoint->Rotation());
}
