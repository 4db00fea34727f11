/*
 * Ties a wish to the tutorial whose tutorialName equals its wishId, and lets at most one of them
 * be current. Wishes come in through events or the interface and wait in wishesQueue; HandleWish
 * starts their tutorials and lists them in activeTutorials. OnFrame clears away an ended tutorial
 * first, then drops finished wishes, and looks for a successor once nothing is current.
 * currentTutorial is changed in SetCurrentTutorial alone, which switches the old one off before
 * the new one on.
 */
#include "game/Tutorials/WishTutorialController.h"

#include <algorithm>
#include <typeinfo>

#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Markers/TutorialManager.h"
#include "game/Saving/SaveHolder.h"

REGISTER(WishTutorialController)

Routine WishTutorialController::InitializeAsync() {
    if (tutorials.empty()) tutorials = GetAllInChildren<WishTutorial>(true);
    Events<WishEvents>::AddListener(WishEvents::OnWishActivated, this, &WishTutorialController::OnWishActivated);
    Events<WishEvents>::AddListener(WishEvents::OnWishRemoved, this, &WishTutorialController::OnWishRemoved);
    Events<GameEvents>::AddListener(GameEvents::OnItemTaked, this, &WishTutorialController::OnItemTaked);
    isInitialized = true;
    co_return;
}

Ref<WishTutorial> WishTutorialController::TutorialFor(const Ref<WishBehaviour>& wish) const {
    if (!wish) return nullptr;
    for (const Ref<WishTutorial>& tutorial : tutorials)
        if (tutorial && tutorial->tutorialName == wish->wishId) return tutorial;
    return nullptr;
}

// ---- choosing the current tutorial ----

void WishTutorialController::SetCurrentTutorial(Ref<WishTutorial> tutorial) {
    if (tutorial == currentTutorial) return;
    if (currentTutorial) currentTutorial->SetCurrentTutorial(false);
    currentTutorial = tutorial;
    if (currentTutorial) currentTutorial->SetCurrentTutorial(true);
    OnChangeTutorial(GuidedWish());
}

bool WishTutorialController::HandleWish(Ref<WishBehaviour> wish, bool silent) {
    const Ref<WishTutorial> tutorial = TutorialFor(wish);
    if (!tutorial) return false;
    // There is only one tutorial for each kind, so it now serves the second pet with the same wish.
    const bool leadsElsewhere = tutorial == currentTutorial && tutorial->wish != wish;
    // The old pointers come down while tutorial->wish is still the first pet's. SetCurrentTutorial
    // would return at once for the same tutorial, so the pointing and the event are done by hand
    // further down, even for a silent call.
    if (leadsElsewhere) tutorial->UnpointAllObjects(false);
    if (tutorial->wish != wish) tutorial->beganIn = Time::Now();
    tutorial->wish = wish;
    tutorial->id = wish->wishId;
    if (leadsElsewhere) {
        tutorial->PointCurrentObject();
        OnChangeTutorial(wish);
    } else if (!silent) {
        SetCurrentTutorial(tutorial);
    }
    TutorialManager::Instance()->StartTutor(tutorial);
    // A tutorial already listed has its listener; adding it again could run each step twice.
    if (Contains(activeTutorials, tutorial)) return true;
    activeTutorials.push_back(tutorial);
    tutorial->OnNextStep.Add(this, &WishTutorialController::OnNextTutorialStep);
    return true;
}

bool WishTutorialController::UnhandleWish(Ref<WishBehaviour> wish) {
    const Ref<WishTutorial> tutorial = TutorialFor(wish);
    // The tutorial may serve another pet by now, and the end of the first pet's wish must not stop
    // it.
    if (!tutorial || tutorial->wish != wish) return false;
    TutorialManager::Instance()->StopTutorial(tutorial);
    return true;
}

void WishTutorialController::StartWishTutorial(Ref<WishBehaviour> wish) {
    if (wish && GuidedWish() && GuidedWish()->wishId == wish->wishId)
        currentTutorial->SetCurrentTutorial(true);
    else
        HandleWish(wish, false);
}

// Only the tutorial's flag goes off. currentTutorial stays set, so OnFrame picks no successor and
// StartWishTutorial can switch the same one on again.
void WishTutorialController::StopWishTutorial(Ref<WishBehaviour> wish) {
    if (wish && GuidedWish() && GuidedWish()->wishId == wish->wishId) currentTutorial->SetCurrentTutorial(false);
}

void WishTutorialController::OnNextTutorialStep(Ref<WishTutorial> tutorial) {
    // What the paws held already when the pet began to wish for it was not taken for that pet.
    constexpr double FOUND_DONE = 0.2;  // seconds
    if (currentTutorial && Time::Now() < tutorial->beganIn + FOUND_DONE) return;
    Ref<WishTutorial> best = tutorial;
    for (const Ref<WishTutorial>& other : activeTutorials) {
        if (!other || !other->wish || !best->wish || typeid(*other->wish) != typeid(*best->wish)) continue;
        // A tie keeps the earlier choice: with priority 1 for the step's own wish and 3 for two
        // others of its type, the first of those two wins.
        if (other->wish->TutorialPriority > best->wish->TutorialPriority) best = other;
    }
    if (!currentTutorial || currentTutorial->wish != best->wish) HandleWish(best->wish, false);
}

void WishTutorialController::OnItemTaked(Ref<Item> item) {
    if (!item || !item->IsPet()) return;
    std::erase(wishesQueue, nullptr);
    for (const Ref<WishBehaviour>& wish : std::vector(wishesQueue)) {
        if (&wish->GetEntity() != &item->GetEntity() || wish == GuidedWish() || wish->IsSatisfiedInPaws() ||
            !HasTutorial(wish))
            continue;
        TutorialManager::Instance()->StopTutorial(currentTutorial);
        HandleWish(wish, false);
    }
}

// ---- wishes come and go ----

void WishTutorialController::ActivateForWishBehaviour(Ref<WishBehaviour> wish) {
    if (!wish || wish->Silent || wish->DisableTutorial) return;
    // Must come before HandleWish: it can clear currentTutorial, and with none current the new
    // wish is guided at once instead of starting silently.
    CheckActiveTutorials();
    AddOnce(wishesQueue, wish);
    HandleWish(wish, bool(currentTutorial));
}

// Ends one tutorial per call, since Finish erases from the list being walked; another one that is
// over waits for the next call.
void WishTutorialController::CheckActiveTutorials() {
    for (size_t i = activeTutorials.size(); i-- > 0;) {
        const Ref<WishTutorial>& tutorial = activeTutorials[i];
        if (tutorial && tutorial->wish && !tutorial->wish->IsDone()) continue;
        return Finish(i);
    }
}

void WishTutorialController::Finish(size_t index) {
    const Ref<WishTutorial> tutorial = activeTutorials[index];
    // Failed wishes are not counted. For an id of "Eat" the key is "NumTutorsEat", and a stored 2
    // becomes 3.
    if (tutorial && tutorial->wish && tutorial->wish->State() != WishBehaviourState::Failed) {
        const auto saves = SaveHolder::SaveService();
        saves->SetInt(NUM_TUTORS + tutorial->id, saves->GetInt(NUM_TUTORS + tutorial->id, 0) + 1);
    }
    if (tutorial == currentTutorial) SetCurrentTutorial(nullptr);
    TutorialManager::Instance()->StopTutorial(tutorial);
    if (tutorial) tutorial->OnNextStep.RemoveAll(this, &WishTutorialController::OnNextTutorialStep);
    activeTutorials.erase(activeTutorials.begin() + long(index));
}

void WishTutorialController::OnFrame() {
    CheckActiveTutorials();
    std::erase_if(wishesQueue, [](const Ref<WishBehaviour>& wish) { return !wish || wish->IsDone(); });
    // Null wishes are gone by now, which the sort relies on. Arrivals A, B, C with priorities 0,
    // 2, 0 are tried as B, A, C; one without a tutorial is passed over.
    if (currentTutorial) return;
    // A task of the kitten's story comes first, then the pet that has waited longest.
    std::stable_sort(wishesQueue.begin(), wishesQueue.end(),
                     [](const auto& a, const auto& b) { return a->TutorialPriority > b->TutorialPriority; });
    for (const Ref<WishBehaviour>& wish : wishesQueue)
        if (HandleWish(wish, false)) return;
}
