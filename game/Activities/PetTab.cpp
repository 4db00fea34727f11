#include "game/Activities/PetTab.h"

#include "game/Actions/GameActionsManager.h"
#include "game/Activities/BorrowedPet.h"
#include "game/Activities/PetTabMenu.h"
#include "game/Common/SceneObject.h"
#include "game/Common/WishTutorials.h"
#include "game/Economy/TimeManager.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Items/HandsAnimationSettings.h"
#include "game/Pets/PetsManager.h"
#include "game/Saving/Saved.h"
#include "game/Scenes/WindowQueue.h"
#include "game/Views/UIManager.h"
#include "game/Wishes/WishBehaviour.h"
#include "game/Wishes/WishesManager.h"
#include "services/master/analytics/Analytics.h"

REGISTER(PetTab, InterfaceApplyItem)
REGISTER(PetTabEnabler)

static Saved<int> SavedReward() { return {"CatPadReward"}; }
static Saved<int> SavedState() { return {"CatTabState"}; }  // 1: a pet is at work
static Saved<DateTime> SavedStamp() { return {"CatTabTimeStamp", TimeManager::UtcNow()}; }

// ---- hearts ----

void PetTab::Restore() {
    work =
        TabletWork(accumulationSpeedData ? float(accumulationSpeedData->val) : 0, (isIAP ? maxTimeIAP : maxTime) * 60);
    work.Restore(SavedReward().Get());
    if (SavedState().Get() == 1) work.AddAway(TimeManager::UtcNow() - SavedStamp().Get());
    countedUntil = Time::RealNow();
    prevReward = -1;
}

void PetTab::SaveReward() const {
    SavedReward().Set(reward());
    SavedStamp().Set(TimeManager::UtcNow());
}

void PetTab::Drop() {
    work.Empty();
    SaveReward();
}

void PetTab::OnFrame() {
    const double now = Time::RealNow(), passed = now - std::exchange(countedUntil, now);
    if (busy && !work.IsFull()) {
        // On the real clock: the pet also earns while a window is open or the game is in the background.
        work.Add(float(passed));
        if (work.IsFull()) Release(true);
    }
    if (reward() == prevReward) return;
    prevReward = reward();
    if (lblReward) lblReward->text = std::to_string(prevReward);
    SaveReward();  // SavedState() is not written here: after a start the pet is still on its way, but counts as at work
}

// ---- who works ----

void PetTab::OnEnabled() {
    if (!isActive) return;
    Restore();
    StartRoutine(LookForPet());
    if (reward() > 0)
        if (const Ref<PetTabMenu> window = UIManager::Instance()->GetView<PetTabMenu>()) {
            window->ShowOffline();
            UIManager::Instance()->Schedule<PetTabMenu>();
            PlaceInQueue::CountOpened();
        }
    Events<GameEvents>::AddListener(GameEvents::PetArchived, this, &PetTab::Archived);
}

void PetTab::OnDisabled() {
    Events<GameEvents>::RemoveListener(GameEvents::PetArchived, this, &PetTab::Archived);
    // Release() says that no pet is at work. The saved state is put back, because the pet goes on earning while the
    // house or the game is closed.
    const int state = SavedState().Get();
    if (currentCharacter && !Application::Quitting()) Release(true);
    SavedState().Set(state);
}

Routine PetTab::LookForPet() {
    while (SavedState().Get() != 1 && !GameActionsManager::Allowed(&GameActionsManager::showRewardActivities))
        AWAIT(NextFrame());
    AWAIT(Seconds(delayToSetPet));
    while (!currentCharacter) {
        SetNearestPet();
        if (!currentCharacter) AWAIT(Seconds(2 * delayToSetPet));
    }
}

void PetTab::SetNearestPet() {
    Ref<PetAI> nearest;
    const auto distance = [this](const Ref<PetAI>& mind) {
        return glm::distance(mind->GetEntity().Position(), GetEntity().Position());
    };
    for (const Ref<PetAI>& mind : BorrowedPet::FindFree())
        if (mind->Get<Pet>() && (!nearest || distance(mind) < distance(nearest))) nearest = mind;
    if (nearest) Choose(nearest->Get<Pet>());
}

/// Sends a pet to the tablet. It walks there by itself, and gets no wishes until it is released.
void PetTab::Choose(Ref<Pet> cat) {
    currentCharacter = cat;
    WishesManager::Instance()->UnregisterCharacter(cat);
    playTabBehaviour->myPoi = placePoint;
    cat->Get<PetAI>()->AddBehavior(playTabBehaviour);
}

void PetTab::Apply(Ref<Item> item, Ref<IItemHolder> holder) {
    const Ref<Pet> pet = item ? item->Get<Pet>() : nullptr;
    if (!pet) {
        UIManager::Instance()->Show<PetTabMenu>();
        return onApply(item);
    }
    if (busy || !placePoint) return;
    using Corvale::Master::Analytics, Corvale::Master::AnalyticsProviderType;
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "meta_activities",
                         {{"idle_game", Node("cat_idle_active")}});
    if (holder) holder->Remove();
    pet->GetEntity().SetParent(nullptr);
    pet->GetEntity().SetPlace(placePoint->GetEntity().Position(), placePoint->GetEntity().Rotation());
    const Ref<WishBehaviour> wish = pet->Get<WishBehaviour>();
    if ((wish && wish->WasActivated) || pet == currentCharacter)
        return;  // it has a wish of its own, or is on its way here anyway
    if (currentCharacter) Release(true);
    Choose(pet);
    PetOnTab(pet);
}

void PetTab::PetOnTab(Ref<Pet> cat) {
    if (busy || !cat || !placePoint) return;
    Entity& body = cat->GetEntity();
    body.SetParent(nullptr);
    body.SetPlace(placePoint->GetEntity().Position(), placePoint->GetEntity().Rotation());
    const Ref<AnimatorController> moves = cat->GetInChildren<AnimatorController>();
    if (moves && playAnim) moves->PlayInstant(playAnim);
    if (const Ref<Item> item = cat->Get<Item>()) {
        item->onTake.RemoveAll(this, &PetTab::Taked);
        item->onTake.Add(this, &PetTab::Taked);
    }
    busy = true;
    prevReward = reward();
    if (lblReward) lblReward->text = std::to_string(prevReward);
    SaveReward();
    SavedState().Set(1);
}

void PetTab::Archived(Ref<Pet> cat) {
    if (cat && cat == currentCharacter) Release(false);
}

void PetTab::Release(bool returnsToWishes) {
    const Ref<Pet> cat = std::exchange(currentCharacter, nullptr);
    busy = false;  // SavedStamp() stays at the last heart, so that after a visit to the park the time since then counts
    SavedState().Set(0);
    if (playTabBehaviour) playTabBehaviour->Stop();
    if (!cat) return;
    if (const Ref<Item> item = cat->Get<Item>()) item->onTake.RemoveAll(this, &PetTab::Taked);
    if (const Ref<PetAI> mind = cat->Get<PetAI>()) mind->RemoveBehavior(playTabBehaviour);
    if (returnsToWishes && cat->GetEntity().Active()) WishesManager::Instance()->RegisterCharacter(cat);
}

// ---- when it comes ----

void PetTabEnabler::OnFrame() {
    if (!petTab || petTab->GetEntity().Active() || !petTab->isActive || Time::Now() < nextLook) return;
    nextLook = Time::Now() + 0.5;
    const Ref<IScenarios> scenarios = SceneObject::Find<IScenarios>();
    const Ref<PetsManager> pets = PetsManager::Instance();
    if ((scenarios && !scenarios->IsTutorialCompleted()) || !pets->IsAllPetsLoaded() || pets->CountActivePets() < PETS)
        return;
    petTab->GetEntity().SetActive(true);
    Destroy(this);
}
