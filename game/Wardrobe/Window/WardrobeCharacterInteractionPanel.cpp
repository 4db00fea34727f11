/*
 * Shows the characters of one class and lets the player go through the pets by moving four
 * reusable copies: one in the middle, one on each side and a hidden one. SetActiveCharactersClass
 * chooses the set of copies, and SetVisible fills them from the list of pets, counted from
 * `inFront`. Scroll changes `inFront` at once and starts the movement; only when that ends does
 * ScrollCompleted give the copies their new roles. Whatever changes the class or refills the
 * copies must therefore end a running movement first.
 */
#include "game/Wardrobe/Window/WardrobeCharacterInteractionPanel.h"

#include <algorithm>

#include "engine/platform/Translations.h"
#include "game/Common/StringConstants.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Pets/PetsManager.h"
#include "game/Saving/Saved.h"
#include "game/Sound/SoundManager.h"

REGISTER(CharacterInteractionVisualData)
REGISTER(WardrobeCharacterInteractionPanel)

namespace {

/// Whether the pet was in front before, and marks it as seen. The pets that every player has always count as seen.
bool IsPetVisibleEarly(const Pet& pet) {
    const Saved<int> seen(pet.Id() + StringConstants::PET_NEW_VISIBLE_KEY);
    // The first call for a pet sets the mark, so every later call returns true. Ask only once for
    // each time the pet is shown.
    if (seen.Get() > 0) return true;
    seen.Set(1);
    return pet.Id().find(StringConstants::PET_DEFAULT_ID) != std::string::npos;
}

// Does nothing for a visual that is not made for pets. The pet may be null, when there are none.
void Show(const Ref<CharacterUiVisual>& visual, const Ref<Pet>& pet, bool isAlive) {
    if (const auto shown = dynamic_cast<PetCharacterUiVisual*>(visual.Get())) shown->SetCharacterVisual(pet, isAlive);
}

}  // namespace

void CharacterInteractionVisualData::Check(ContentCheck& check) const {
    check.Needs(uiCharactersPanel, "uiCharactersPanel");
    check.Needs(current, "current");
    // With a single character the panel returns before it touches the side copies, so these may be
    // missing.
    if (!isSingleCharacter)
        check.That(last && next && hidden && petCurrentPoint && petLastPoint && petNextPoint && petLastHiddenPoint &&
                       petNextHiddenPoint,
                   "a row of characters needs four of them and five places");
}

// ---- who is there ----

Ref<CharacterInteractionVisualData> WardrobeCharacterInteractionPanel::ActiveVisualData() const {
    // Null when the scene has no entry for this class; the callers check for that.
    const auto* data = CharacterInteractionVisualDatas.Find(currentCharacterClass);
    return data ? *data : nullptr;
}

// Counts from the pet in front and goes round at both ends. If that pet is null or no longer in
// the list, the search stops at the end, and the remainder turns this into place 0: the first pet.
Ref<Pet> WardrobeCharacterInteractionPanel::PetAt(int steps) const {
    if (currentCharacterClass == StringConstants::WARDROBE_CHARACTER_PLAYER_CLASS) return nullptr;
    const std::vector<Ref<Pet>> pets = PetsManager::Instance()->WardrobePets();
    if (pets.empty()) return nullptr;
    const int count = int(pets.size());
    // Searches for the pet each time, because its index may have changed when others came or left.
    const int place = int(std::find(pets.begin(), pets.end(), inFront) - pets.begin()) % count;
    // In C++ the remainder of a negative number is not positive, so `count` is added. With 3 pets,
    // one step back from place 0 gives -1, then 2, the last pet.
    return pets[size_t(((place + steps) % count + count) % count)];
}

Ref<Pet> WardrobeCharacterInteractionPanel::CurrentPet() const { return PetAt(0); }

Ref<CharacterUiVisual> WardrobeCharacterInteractionPanel::CurrentCharacterUiVisual() const {
    const Ref<CharacterInteractionVisualData> data = ActiveVisualData();
    return data ? data->current : nullptr;
}

std::string WardrobeCharacterInteractionPanel::CurrentCharacterId() const {
    if (const Ref<Pet> pet = CurrentPet()) return pet->Id();
    const Ref<IVisualDataProvider>& player = IVisualDataProvider::parkPlayer;
    // The player counts only while its own class is chosen; a pet class without pets gives an
    // empty id.
    return player && player->CharacterClass() == currentCharacterClass ? player->CharacterId() : "";
}

bool WardrobeCharacterInteractionPanel::HasCharacters() const {
    return ActiveVisualData() && !CurrentCharacterId().empty();
}

// ---- showing them ----

void WardrobeCharacterInteractionPanel::Initialize() {
    backwardButton->onClick.Add(this, &WardrobeCharacterInteractionPanel::OnScrollBackwardButton);
    forwardButton->onClick.Add(this, &WardrobeCharacterInteractionPanel::OnScrollForwardButton);
    // These two events do not belong to the panel, so OnDestroyed has to remove both listeners
    // again.
    Translations::OnChanged().Add(this, &WardrobeCharacterInteractionPanel::ReLocalize);
    Events<GameEvents>::AddListener(GameEvents::PetArchived, this, &WardrobeCharacterInteractionPanel::PetLeft);
}

void WardrobeCharacterInteractionPanel::OnDestroyed() {
    Translations::OnChanged().RemoveAll(this, &WardrobeCharacterInteractionPanel::ReLocalize);
    Events<GameEvents>::RemoveListener(GameEvents::PetArchived, this, &WardrobeCharacterInteractionPanel::PetLeft);
}

/// The pet that is being dressed may have to leave the house for a new one, if a purchase is confirmed late.
void WardrobeCharacterInteractionPanel::PetLeft(Ref<Pet> pet) {
    // A hidden panel needs no update, because SetVisible reads the pets anew when it is shown.
    if (!GetEntity().Active() || inFront != pet) return;
    // Refills the copies before the event, so that listeners already find the pet that took the
    // place.
    SetVisible(true);
    OnChangePet();
}

void WardrobeCharacterInteractionPanel::ReLocalize() { informationPanel->ReLocalize(); }

void WardrobeCharacterInteractionPanel::SetActiveCharactersClass(const std::string& characterClass) {
    // Has to come before the class changes: ScrollCompleted swaps the copies of the active class,
    // and would otherwise swap those of the new one.
    OnCompleteScroll();
    if (const Ref<CharacterInteractionVisualData> before = ActiveVisualData())
        before->uiCharactersPanel->SetActive(false);
    currentCharacterClass = characterClass;
    BeginWithFirst();
    const Ref<CharacterInteractionVisualData> data = ActiveVisualData();
    if (!data) return;
    // Read after the movement has ended; in the middle of one, the copy would have a scale
    // somewhere between the small and the full one.
    defaultScale = data->current->characterUiTransform->LocalScale();
    smallScale = defaultScale * smallScaleMultiply;
    if (!data->isSingleCharacter) {
        for (const Ref<CharacterUiVisual>& side : {data->last, data->next})
            side->characterUiTransform->SetLocalScale(smallScale);
        data->hidden->characterUiTransform->SetLocalScale(Vec3(0));
    }
    for (const Ref<Button>& button : {backwardButton, forwardButton})
        button->GetEntity().SetActive(!data->isSingleCharacter);
    informationPanel->SetShown(Contains(informationPanelAccessClasses, characterClass));
    if (GetEntity().Active()) SetVisible(true);
}

void WardrobeCharacterInteractionPanel::SetVisible(bool isVisible) {
    OnCompleteScroll();
    const Ref<CharacterInteractionVisualData> data = ActiveVisualData();
    if (!data) return;
    data->uiCharactersPanel->SetActive(isVisible);
    if (!isVisible) return;
    // The copy in the middle differs between classes, so dragging has to be pointed at it again.
    rotationController->target = data->current->characterUiTransform;
    if (const auto player = dynamic_cast<RavidoduzCharacterUiVisual*>(data->current.Get())) {
        if (IVisualDataProvider::parkPlayer) player->SetCharacterVisual(IVisualDataProvider::parkPlayer, true);
        return;
    }
    // Replaces null or a pet that has left by the pet that is really shown, so that later steps
    // count from it.
    inFront = CurrentPet();
    informationPanel->SetUiCharacter(inFront);
    Show(data->current, inFront, true);
    if (data->isSingleCharacter) return;
    Show(data->last, PetAt(-1), false);
    Show(data->next, PetAt(1), false);
}

void WardrobeCharacterInteractionPanel::ReturnUiPetsItemsToDefault() {
    const Ref<CharacterInteractionVisualData> data = ActiveVisualData();
    if (!data) return;
    // The hidden copy is left out, since its scale is 0 while nothing moves.
    data->current->UpdateWardrobeItems();
    if (data->isSingleCharacter) return;
    data->last->UpdateWardrobeItems();
    data->next->UpdateWardrobeItems();
}

// ---- moving the next pet to the front ----

// Forward: one copy moves from the place `next` to the middle, the one in the middle moves to `last`. Backward is the
// mirror image.
void WardrobeCharacterInteractionPanel::Scroll(int step) {
    // A tap during the movement never starts another one. At most it ends the present one, and the
    // player has to tap again to go further.
    if (isSwipeProcess) {
        if (canSwipeCompleteImmediately) OnCompleteScroll();
        return;
    }
    const Ref<CharacterInteractionVisualData> data = ActiveVisualData();
    if (!data || data->isSingleCharacter || !CurrentPet()) return;
    if (const Ref<SoundManager> sounds = SoundManager::Instance()) sounds->PlayUiSound(AudioClipID::button);
    data->current->SetCharacterUiAnimateStatus(false);
    // From here on, PetAt counts from the new pet. With pets A, B, C, D and A in front, a step
    // forward makes B the front one, and PetAt(step) below gives C to the hidden copy.
    inFront = PetAt(step);

    const bool isForward = step > 0;
    Show(isForward ? data->next : data->last, inFront, false);  // sets the pet again, because the list may have changed
    // The last movement may have left the hidden copy on the other side, so it is first put where
    // it has to come in.
    data->hidden->characterUiTransform->SetPosition(
        (isForward ? data->petNextHiddenPoint : data->petLastHiddenPoint)->Position());
    Show(data->hidden, PetAt(step), false);
    informationPanel->StartChangePetAnimation(inFront, !IsPetVisibleEarly(*inFront));
    // Listeners already get the new pet, but CurrentCharacterUiVisual still returns the copy of
    // the old one until the movement ends.
    OnChangePet();
    ReturnUiPetsItemsToDefault();

    // Joins the steps, so that all four copies move and change their scale at the same time.
    const auto go = [&](const Ref<CharacterUiVisual>& visual, const Ref<Entity>& place, Vec3 scale) {
        const Ref<Entity>& character = visual->characterUiTransform;
        swipeSequence.Join(Tween::Move(character, place->Position(), duration))
            .Join(Tween::Scale(character, scale, duration));
    };
    swipeSequence = Sequence();
    swipeSequence.OnRealTime();
    go(data->current, isForward ? data->petLastPoint : data->petNextPoint, smallScale);
    go(isForward ? data->next : data->last, data->petCurrentPoint, defaultScale);
    go(isForward ? data->last : data->next, isForward ? data->petLastHiddenPoint : data->petNextHiddenPoint, Vec3(0));
    go(data->hidden, isForward ? data->petNextPoint : data->petLastPoint, smallScale);
    // Captures `step` by value, because this runs after Scroll has returned.
    swipeSequence.Then({this, [this, step] { ScrollCompleted(step); }});
    isSwipeProcess = true;
}

void WardrobeCharacterInteractionPanel::ScrollCompleted(int step) {
    isSwipeProcess = false;
    const Ref<CharacterInteractionVisualData> data = ActiveVisualData();
    if (!data) return;
    // Keeps all four, since the assignments below overwrite each other's sources. Nothing moves
    // here; the roles only catch up with the places. Forward, the old `next` becomes `current`,
    // the old `current` becomes `last`, `hidden` becomes `next`, and the old `last` is free as
    // `hidden`.
    const Ref<CharacterUiVisual> current = data->current, last = data->last, next = data->next, hidden = data->hidden;
    if (step > 0)
        data->last = current, data->current = next, data->next = hidden, data->hidden = last;
    else
        data->next = current, data->current = last, data->last = hidden, data->hidden = next;
    rotationController->target = data->current->characterUiTransform;
    informationPanel->EndChangePetAnimation();
    // Scroll stopped the animation of the copy that left the middle; the one that arrived starts
    // here.
    data->current->SetCharacterUiAnimateStatus(true);
}

// Callers count on the copies having their new roles when this returns. Without a movement it does
// nothing.
void WardrobeCharacterInteractionPanel::OnCompleteScroll() {
    if (isSwipeProcess) swipeSequence.Finish();
}
