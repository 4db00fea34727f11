/*
 * Runs one story task as a wish on a pet. Run adds a wish of the template's class, and its events
 * come back here and go on to the task's own listeners. Drop ends the wish, whether it was
 * refused, replaced or completed.
 */
#include "game/Birth/Objective.h"

#include <algorithm>

REGISTER(Objective)

bool Objective::Run(Ref<Character> character, bool isFreeKitten) {
    Drop();
    // The template supplies the class and the settings. The values below are set after SetupWish,
    // so they have the last word.
    running = As<WishBehaviour>(character->GetEntity().Add(*behaviour->Class()).Get());
    behaviour->SetupWish(*running);
    running->score = 1;
    running->isStationary = isStationary;
    running->OnActivated.Add(this, &Objective::WishActivated);
    running->OnSatisfied.Add(this, &Objective::WishSatisfied);
    running->OnDone.Add(this, &Objective::WishDone);
    // Listeners are in place and poi is freed before the wish runs, so no early event is missed
    // and the place can be taken.
    if (poi) poi->Free();
    running->SetKittenState(isFreeKitten);
    running->TutorialPriority = 1;
    running->Run(poi);
    if (running->valid) return true;
    Drop();
    return false;
}

void Objective::Drop() {
    // The field is cleared before the wish is destroyed, so Behaviour() gives null from then on
    // and a second call does nothing.
    if (const Ref<WishBehaviour> wish = std::exchange(running, nullptr)) Destroy(wish);
}

void Objective::WishSatisfied() {
    onSatisfied();
    OnWishSatisfied(this);
}

void Objective::WishDone() {
    // Listeners come first, while Behaviour() still returns the finished wish.
    OnDone(this);
    Drop();
    SoundManager::Instance()->PlayUiSound(AudioClipID::wish_completed);
}

std::string Objective::GetSubtaskByIndex(int index) const {
    if (subtasks.empty()) return "";
    // With three subtasks, index 1 gives the second; 3 or -1 gives the last.
    // SatisfiedLocalizationKey relies on this by passing the size.
    return index >= 0 && index < int(subtasks.size()) ? subtasks[size_t(index)] : subtasks.back();
}

void Objective::Check(ContentCheck& check) const {
    check.That(!id.empty(), "id is missing");
    check.Needs(behaviour, "behaviour");
    check.That(!subtasks.empty(), "subtasks are missing");
}
