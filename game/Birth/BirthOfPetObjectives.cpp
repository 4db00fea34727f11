/*
 * Runs one task at a time for the kitten's story: picks it, shows the way to it and settles it
 * when it ends. Start checks that the pet is there, draws an objective and runs it; from then on
 * the objective's own events drive the rest. Activation makes it the current one and puts a sign
 * over its entity, satisfaction takes the sign away and shows the result, and completion marks it
 * as used and adds the score. The used marks are in the state machine's blackboard, where Draw
 * reads them to avoid repeats.
 */
#include "game/Birth/BirthOfPetObjectives.h"

#include <algorithm>

#include "game/Birth/BirthKeys.h"
#include "game/Birth/MaternityBox.h"
#include "game/Common/CollectionExtensions.h"
#include "game/Common/SceneObject.h"
#include "game/Common/WishTutorials.h"
#include "game/Markers/HintsManager.h"
#include "game/Pets/PetsManager.h"
#include "game/Scenes/GameController.h"
#include "game/Wishes/WishesManager.h"

REGISTER(BirthOfPetObjectives)

void BirthOfPetObjectives::OnCreated() {
    for (const EObjective kind : {EObjective::Mother, EObjective::Kitten, EObjective::FreeKitten})
        for (const Ref<Objective>& objective : ListOf(kind)) {
            objective->OnActivated.Add(this, &BirthOfPetObjectives::OnObjectiveActivated);
            objective->OnWishSatisfied.Add(this, &BirthOfPetObjectives::OnObjectiveSatisfied);
            objective->OnDone.Add(this, &BirthOfPetObjectives::OnObjectiveDone);
        }
}

const std::vector<Ref<Objective>>& BirthOfPetObjectives::ListOf(EObjective kind) const {
    return kind == EObjective::Mother   ? motherObjectives
           : kind == EObjective::Kitten ? kittenObjectives
                                        : freeKittenObjectives;
}

// ---- drawing ----

bool BirthOfPetObjectives::IsPossible(const Objective& objective) {
    // The wish has to be known to the manager. With `skipIfHasWish` the task also drops out while
    // the same wish is active.
    const Ref<WishesManager> wishes = WishesManager::Instance();
    const std::string& wishId = objective.BehaviourTemplate()->wishId;
    return wishes->GetWish(wishId) && !(objective.skipIfHasWish && wishes->WishIsActive(wishId));
}

Ref<Objective> BirthOfPetObjectives::Draw(EObjective kind, int current, int most) const {
    const std::vector<Ref<Objective>>& all = ListOf(kind);
    const auto those = [&](const auto& test) {
        std::vector<Ref<Objective>> found;
        std::copy_if(all.begin(), all.end(), std::back_inserter(found), test);
        return found;
    };
    if (UseForcedObjectives) {
        // The first forced task wins, even if it was used already or isn't possible now.
        const std::vector<Ref<Objective>> forced = those([](const Ref<Objective>& one) { return one->IsForced; });
        if (!forced.empty()) return forced.front();
    }
    std::vector<Ref<Objective>> left = those([&](const Ref<Objective>& one) {
        return IsPossible(*one) && !hfsm->Blackboard()->GetBool(BirthKeys::Used(one->id));
    });
    // Every task has been done once, so they may come again.
    if (left.empty()) left = those([](const Ref<Objective>& one) { return IsPossible(*one); });
    // Reached only when no task of this kind is possible; Start then answers NothingToDo.
    if (left.empty()) return nullptr;
    // For a free kitten, a rage task that is still in `left` is taken for certain when two tasks
    // remain, and otherwise with a chance of one half. With `most` 5 and `current` 3, `remaining`
    // is 2 and it is taken; with `current` 4 it is 1 and chance decides. If it isn't taken, the
    // plain draw below may still pick it.
    const int remaining = most - current;
    if (kind == EObjective::FreeKitten && remaining > 0) {
        const auto isRage = [](const Ref<Objective>& one) { return one->BehaviourTemplate()->IsRage(); };
        const auto rage = std::find_if(left.begin(), left.end(), isRage);
        if (rage != left.end() && (remaining == 2 || Random::Range(0, 100) < 50)) return *rage;
    }
    return CollectionExtensions::GetRandomItem(left);
}

BirthOfPetObjectives::Answer BirthOfPetObjectives::Start(EObjective kind, int current, int most,
                                                         Ref<Objective>& started) {
    // The mother's tasks need the mother, the other two kinds need the kitten. A pet that can't be
    // found or isn't active gives NotNow, so that the caller can try again.
    const char* const who = kind == EObjective::Mother ? BirthKeys::PREGNANT_CAT : BirthKeys::KITTEN;
    const Ref<Pet> pet = PetsManager::Instance()->GetPet(hfsm->Blackboard()->GetString(who));
    if (!pet || !pet->GetEntity().Active()) return Answer::NotNow;
    started = Draw(kind, current, most);
    if (!started) return Answer::NothingToDo;
    const Ref<MaternityBox> box = SceneObject::Find<MaternityBox>();
    // A stationary task without a place of its own gets one at the basket. The place is kept in
    // the objective, so the next start finds it set.
    if (started->isStationary && !started->poi && box)
        started->poi = kind == EObjective::Mother ? box->poi : box->kittenPoi;
    if (!started->Run(Ref<Character>(pet), kind == EObjective::FreeKitten)) {
        // Cleared so that the caller doesn't hold a task that isn't running.
        started = nullptr;
        return Answer::NotNow;
    }
    UpdateBarView(current, most);
    return Answer::Started;
}

// The task gets no used mark here, so it can be drawn again for this kitten.
void BirthOfPetObjectives::Cancel(const Ref<Objective>& objective) {
    if (objective == currentObjective) {
        currentObjective = nullptr;
        StopLeading(objective->Behaviour());
    }
    objective->Drop();
}

void BirthOfPetObjectives::UpdateBarView(int current, int most) const {
    const Ref<BirthOfPetView> view = BirthOfPetView::Find();
    if (!view) return;
    view->SetHeader(EHeaderType::WITH_BAR);
    view->SetBarState(current, most);
}

Ref<Pet> BirthOfPetObjectives::TaskPet() const {
    const Ref<WishBehaviour> wish = currentObjective ? currentObjective->Behaviour() : nullptr;
    return wish ? wish->Get<Pet>() : nullptr;
}

// ---- the running one ----

void BirthOfPetObjectives::OnObjectiveActivated(Ref<Objective> objective) {
    // ShowMarker reads `currentObjective`, so it has to be set first.
    currentObjective = objective;
    const Ref<WishBehaviour> wish = objective->Behaviour();
    ShowMarker();
    if (const Ref<IWishTutorials> tutorials = SceneObject::Find<IWishTutorials>())
        tutorials->ActivateForWishBehaviour(wish);
    if (const Ref<BirthOfPetView> view = BirthOfPetView::Find()) view->SetObjective(objective);
    BirthKeys::Report(*hfsm->Blackboard(), "task_start", "task_" + objective->id);
}

void BirthOfPetObjectives::OnObjectiveSatisfied(Ref<Objective> objective) {
    HideMarker();
    const Ref<BirthOfPetView> view = BirthOfPetView::Find();
    const Ref<WishBehaviour> wish = objective->Behaviour();
    if (view && wish)
        view->InitDescription(EDescriptionType::WISH_COMPLETED, objective->SatisfiedLocalizationKey(), wish->icon,
                              wish->score);
}

void BirthOfPetObjectives::OnObjectiveDone(Ref<Objective> objective) {
    currentObjective = nullptr;
    // From here on Draw passes over this task until no unused one is possible or the blackboard is
    // cleared.
    hfsm->Blackboard()->SetBool(BirthKeys::Used(objective->id), true);
    const Ref<WishBehaviour> wish = objective->Behaviour();
    if (const Ref<GameController> game = GameController::Instance(); game && wish) game->AddScore(wish->score);
    StopLeading(wish);
    SoundManager::Instance()->PlayUiSound(AudioClipID::kitty_wish_completed);
    BirthKeys::Report(*hfsm->Blackboard(), "task_completed", "task_" + objective->id);
}

void BirthOfPetObjectives::StopLeading(const Ref<WishBehaviour>& wish) {
    HideMarker();
    if (const Ref<IWishTutorials> tutorials = SceneObject::Find<IWishTutorials>())
        tutorials->RemoveForWishBehaviour(wish);
}

// ---- the sign over the pet ----

void BirthOfPetObjectives::ShowMarker() {
    const Ref<WishBehaviour> wish = currentObjective->Behaviour();
    const Ref<HintsManager> signs = HintsManager::Instance();
    if (!wish || !signs || !signs->billboardTemplate) return;
    markedPet = wish->EntityRef();
    marker = signs->GetBillboard(markedPet);
    marker->Initialize(wish, currentObjective->markersSprites.view, Vec3(0));
}

void BirthOfPetObjectives::HideMarker() {
    markedPet = nullptr;
    const Ref<Billboard> sign = std::exchange(marker, nullptr);
    if (!sign) return;
    // The sign is only unhooked and switched off, not destroyed; ShowMarker asks the manager for
    // one again.
    sign->target = nullptr;
    sign->GetEntity().SetActive(false);
}

void BirthOfPetObjectives::OnFrame() {
    const Ref<WishBehaviour> wish = currentObjective ? currentObjective->Behaviour() : nullptr;
    if (!wish || !wish->item || wish->IsDone()) return;
    const bool isCarried = bool(wish->item->holder);
    // Nothing to do when the sign already fits: carried without a sign, or not carried with one.
    // Otherwise picking the item up hides the sign and putting it down shows it again.
    if (isCarried == !marker) return;
    if (isCarried)
        HideMarker();
    else
        ShowMarker();
}

void BirthOfPetObjectives::OnDisabled() { HideMarker(); }
