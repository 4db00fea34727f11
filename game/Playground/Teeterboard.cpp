/*
 * Seats pets on a rocking board and rocks it when it is pushed. Apply() seats a pet, or pushes the
 * board when the item is no pet. Each place pairs a point of interest with a seat and remembers
 * its pet and the behaviour lent to it. A pet with a teeterboard wish is steered by that wish;
 * another gets its own copy of the template behaviour, which Leave() takes back. During a push,
 * swinging bars a second one and the riders are kept busy until CompleteTeeterboardAnimation().
 */
#include "game/Playground/Teeterboard.h"

#include <algorithm>

#include "game/Items/HandsAnimationSettings.h"
#include "game/Pets/Pet.h"
#include "game/Sound/SoundManager.h"

REGISTER(Teeterboard, InterfaceApplyItem)

void Teeterboard::OnStart() {
    for (const Ref<PointOfInterest>& point : _places) {
        // Without seats there would be no nearest one to dereference below.
        if (!point || seats.empty()) continue;
        const Vec3 place = point->GetEntity().Position();
        const auto isNearer = [&](const Ref<Entity>& one, const Ref<Entity>& other) {
            return glm::distance(one->Position(), place) < glm::distance(other->Position(), place);
        };
        places.push_back({._teeterboardPOI = point, .seat = *std::min_element(seats.begin(), seats.end(), isNearer)});
    }
}

// ---- seats ----

Teeterboard::TeeterboardPlace* Teeterboard::GetFreeTeeterboardPlace() {
    for (TeeterboardPlace& place : places) {
        // A pet that was brought elsewhere has left its seat.
        if (place._currentCharacter && !place._currentCharacter->GetEntity().IsBelow(*place.seat))
            place._currentCharacter = nullptr;
        if (!place._currentCharacter) return &place;
    }
    return nullptr;
}

bool Teeterboard::IsPetOnSwing(const Ref<Pet>& pet) const {
    return std::any_of(places.begin(), places.end(), [&](const TeeterboardPlace& place) {
        // The first test keeps a null pet from matching an empty place.
        return place._currentCharacter && place._currentCharacter == pet;
    });
}

void Teeterboard::Apply(Ref<Item> item, Ref<IItemHolder> holder) {
    if (const Ref<Pet> pet = item ? item->Get<Pet>() : nullptr)
        Seat(pet, item, holder);
    else
        TryPushTeeterboard();
}

void Teeterboard::Seat(Ref<Pet> pet, Ref<Item> item, Ref<IItemHolder> holder) {
    if (!HasFreePlace()) return;
    // The search runs from the back: with two empty places the first pet gets places[1] and the
    // next places[0].
    const auto last = std::find_if(places.rbegin(), places.rend(),
                                   [](const TeeterboardPlace& place) { return !place._currentCharacter; });
    if (holder) holder->Remove();
    // Removed first, so that a pet seated again is not registered twice.
    item->onTake.RemoveAll(this, &Teeterboard::CharacterTaked);
    item->onTake.Add(this, &Teeterboard::CharacterTaked);
    const Ref<ITeeterboardWish> wish = pet->Get<ITeeterboardWish>();
    // A pet with a wish gets no timer and no lent behaviour, because the wish decides when it
    // leaves.
    AddPetOnTeeterboard(pet, *last, !wish);
    if (wish) {
        AddWish(wish);
        wish->OnSwing();
    } else {
        TryPushTeeterboard();
    }
}

void Teeterboard::AddPetOnTeeterboard(Ref<Pet> pet, TeeterboardPlace& place, bool isTimerActive) {
    place._currentCharacter = pet;
    pet->GetEntity().SetParent(place.seat);
    // The seat gives the position, but the point of interest decides which way the pet looks.
    pet->GetEntity().SetPlace(place.seat->Position(), place._teeterboardPOI->GetEntity().Rotation());
    const Ref<AnimatorController> moves = pet->GetInChildren<AnimatorController>();
    if (const Ref<Animation> pose =
            _sitIdleAnimation && moves ? _sitIdleAnimation->GetAnimation(pet->SkeletonType) : nullptr)
        moves->PlayInstant(pose);
    const Ref<PetAI> mind = pet->Get<PetAI>();
    if (!isTimerActive || !mind) return;
    // Each pet gets a copy of its own, since the timer and the exit event belong to one rider.
    place.petOnTeeterboardBehaviour = CloneOf(_petOnTeeterboardBehaviourTemplate, EntityRef());
    place.petOnTeeterboardBehaviour->onExit.Add(this, &Teeterboard::OnExitBehaviour);
    place.petOnTeeterboardBehaviour->IsGetOutTimerActive = true;
    mind->AddBehavior(place.petOnTeeterboardBehaviour);
}

void Teeterboard::RemovePetFromTeeterboard(Ref<Pet> pet) {
    for (TeeterboardPlace& place : places)
        if (place._currentCharacter && place._currentCharacter == pet) Leave(place);
}

/// Frees the seat. The pet goes back to its own life, unless the player has taken it.
void Teeterboard::Leave(TeeterboardPlace& place) {
    // Both fields are emptied before anything else is called, so a call that comes back here finds
    // the place free.
    const Ref<Pet> pet = std::exchange(place._currentCharacter, nullptr);
    const Ref<PetOnTeeterboardBehaviour> lent = std::exchange(place.petOnTeeterboardBehaviour, nullptr);
    // Unhooked before the behaviour is removed, so that its end does not call OnExitBehaviour()
    // again.
    if (lent) lent->onExit.RemoveAll(this, &Teeterboard::OnExitBehaviour);
    if (pet) {
        if (const Ref<Item> item = pet->Get<Item>()) {
            item->onTake.RemoveAll(this, &Teeterboard::CharacterTaked);
            // Only a pet with a lent behaviour is released here; for the others busy is left as it
            // is.
            if (lent) item->busy = false;
        }
        if (const Ref<PetAI> mind = pet->Get<PetAI>(); mind && lent) {
            mind->RemoveBehavior(lent);
            mind->Condition()->pathIsValid = false;  // a wish may have given it a goal while it sat here
        }
        // A pet that the player has taken has another parent by now and keeps it.
        if (pet->GetEntity().IsBelow(*place.seat)) pet->GetEntity().SetParent(nullptr);
    }
    // The copy is destroyed last, after the pet's mind has let go of it.
    if (lent) Destroy(lent->EntityRef());
}

void Teeterboard::CharacterTaked(Ref<Item> item) {
    item->onTake.RemoveAll(this, &Teeterboard::CharacterTaked);
    // Only places with a lent behaviour are freed here. The seat of a pet with a wish is freed
    // through RemovePetFromTeeterboard(), or when GetFreeTeeterboardPlace() finds the pet gone.
    for (TeeterboardPlace& place : places)
        if (place.petOnTeeterboardBehaviour && place._currentCharacter &&
            place._currentCharacter->EntityRef() == item->EntityRef())
            return Leave(place);
}

void Teeterboard::OnExitBehaviour(Ref<PetOnTeeterboardBehaviour> behaviour) {
    for (TeeterboardPlace& place : places)
        if (place.petOnTeeterboardBehaviour == behaviour) Leave(place);
}

// ---- rocking ----

void Teeterboard::KeepRiders(bool kept) {
    for (TeeterboardPlace& place : places) {
        const Ref<Item> item = place._currentCharacter ? place._currentCharacter->Get<Item>() : nullptr;
        // This covers pets with a wish too, while the timer below exists only for lent behaviours.
        if (item) item->busy = kept;
        if (!place.petOnTeeterboardBehaviour) continue;
        place.petOnTeeterboardBehaviour->DropTimer();
        // The timer is off while the board rocks and on again afterwards, so no pet climbs off in
        // the middle of a push.
        place.petOnTeeterboardBehaviour->IsGetOutTimerActive = !kept;
    }
}

void Teeterboard::TryPushTeeterboard() {
    // References to blockers that are gone have become null; left in the list, they would bar the
    // board for good.
    std::erase(_blockers, nullptr);
    std::erase(_teeterboardWishes, nullptr);
    const bool hasRider = std::any_of(places.begin(), places.end(),
                                      [](const TeeterboardPlace& place) { return bool(place._currentCharacter); });
    if (swinging || !_blockers.empty() || !hasRider || !_teeterboardPivot) return;
    // Set before the wishes are told, so that a push requested from one of them is turned away
    // above.
    swinging = true;
    KeepRiders(true);
    // The loop walks over a copy, because a wish may change the list while it is being told.
    for (const Ref<ITeeterboardWish>& wish : std::vector(_teeterboardWishes))
        if (wish) wish->CompleteWaitTeeterboardPush();
    Sequence legs;
    // Each leg's rotation is made from its own angle alone, not added to the one before: axis (1,
    // 0, 0) and angle 10 give (10, 0, 0).
    for (const TeeterboardAnimParameters& leg : _pushAnimationPositions)
        legs.Append(
            Tween::TurnLocal(_teeterboardPivot, FromEuler(_swingAxis * leg.angle), leg.durationTime).With(_ease));
    legs.Call(Callback<>(this, &Teeterboard::CompleteTeeterboardAnimation));
    _pushSequence = legs;
    creaking = StartRoutine(Creak());
}

Routine Teeterboard::Creak() {
    // This loop has no end of its own; it runs until creaking is stopped.
    for (;;) {
        SoundManager::Instance()->PlaySound(AudioClipID::swing_noise, false, EntityRef());
        AWAIT(Seconds(4));
    }
}

void Teeterboard::CompleteTeeterboardAnimation() {
    creaking.Stop();
    swinging = false;
    KeepRiders(false);
}

void Teeterboard::OnDisabled() {
    _pushSequence.Stop();
    // When a push is cut short, its closing steps are done here, or the riders would stay busy and
    // the board would refuse further pushes.
    if (swinging) CompleteTeeterboardAnimation();
}

void Teeterboard::Check(ContentCheck& check) const {
    check.Needs(_petOnTeeterboardBehaviourTemplate, "_petOnTeeterboardBehaviourTemplate");
    check.That(seats.size() >= _places.size(), "there are fewer seats than _places");
}
