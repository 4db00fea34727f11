#include "game/Tutorials/FirstWishesTutorial.h"

#include <algorithm>

#include "game/Actions/Allower.h"
#include "game/Common/SceneObject.h"
#include "game/Common/Signpost.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Pets/Pet.h"
#include "game/Saving/SaveHolder.h"
#include "game/States/GameStateManager.h"
#include "game/Views/UIManager.h"
#include "game/Wishes/Kinds/OpenDoorWish.h"
#include "game/Wishes/WishesManager.h"
#include "services/master/analytics/Analytics.h"

REGISTER(FirstWishesTutorial)

void FirstWishesTutorial::OnStart() {
    StartRoutine(TrackControls());
    const auto saves = SaveHolder::SaveService();
    const size_t done = size_t(std::clamp(saves->GetInt(DONE_KEY, 0), 0, int(firstWishes.size())));
    if (anotherMode) saves->SetInt(DONE_KEY, int(firstWishes.size()));
    firstWishes.erase(firstWishes.begin(), firstWishes.begin() + long(done));
    startPoints.erase(startPoints.begin(), startPoints.begin() + long(std::min(done, startPoints.size())));
    if (firstWishes.empty()) return Destroy(this);

    const Ref<WishesManager> wishes = WishesManager::Instance();
    for (const WishesManager::CharacterSettings& entry : wishes->CharactersList())
        OnCharacterRegistered(entry.character);
    wishes->onCharacterRegistered.Add(this, &FirstWishesTutorial::OnCharacterRegistered);
    const Ref<GameActionsManager> actions = GameActionsManager::Instance();
    GameAction::Forbid({actions->activateWish, actions->showAds}, this, true);
    // No pet gets a wish while the player is still learning to look around.
    holdsWishesBack = !ControlsTutorial::IsControlsTutorDone() && controlsTutorial;
    if (holdsWishesBack) wishes->SetDisabledWishesAutoAdd(true);
    if (!anotherMode) {
        Events<WishEvents>::AddListener(WishEvents::OnWishSatisfied, this, &FirstWishesTutorial::OnWishSatisfied);
        Events<WishEvents>::AddListener(WishEvents::OnWishFailed, this, &FirstWishesTutorial::OnWishFailed);
        Events<WishEvents>::AddListener(WishEvents::OnWishActivated, this, &FirstWishesTutorial::OnWishActivated);
        Events<GameEvents>::AddListener(GameEvents::OnScoresClaimed, this, &FirstWishesTutorial::OnScoresClaimed);
        LimitWishes();
    }
    PutInOrder();
}

Routine FirstWishesTutorial::TrackControls() {
    dontAllow = true;
    controlsTutorial = SceneObject::Find<ControlsTutorial>();
    while (controlsTutorial) AWAIT(NextFrame());
    dontAllow = false;
}

void FirstWishesTutorial::PutInOrder() {
    for (size_t i = firstWishes.size(); i-- > 0;) WishesManager::Instance()->AddWishToPool(firstWishes[i], true);
}

void FirstWishesTutorial::LimitWishes() {
    if (tutorOptions) tutorOptions->SetMaxWishes(std::min(unclaimedScores + maxWishes, 3));
}

bool FirstWishesTutorial::IsFirstWish(const WishBehaviour& wish) const {
    return std::any_of(firstWishes.begin(), firstWishes.end(),
                       [&](const Ref<Wish>& one) { return one->BehaviourPrototype()->wishId == wish.wishId; });
}

void FirstWishesTutorial::SkipAll() {
    const Ref<FirstWishesTutorial> running = Scenes::Find<FirstWishesTutorial>();
    if (!running) return;
    const auto saves = SaveHolder::SaveService();
    saves->SetInt(DONE_KEY, saves->GetInt(DONE_KEY, 0) + int(running->firstWishes.size()));
    Destroy(running);
}

// ---- the gate ----

bool FirstWishesTutorial::IsAllowed(Ref<Object> data) {
    WishBehaviour* const wish = dynamic_cast<WishBehaviour*>(data.Get());
    if (log) Log::Info(this, "IsAllowed " + (wish ? wish->wishId : std::string()));
    if (!wish) return false;
    // A task of the kitten's story; a new player who has bought hearts may have reached that already.
    if (!wish->wish) return true;
    const bool isDoor = dynamic_cast<OpenDoorWishBehaviour*>(wish);
    if (!isDoor) {
        if (dontAllow) return false;
        if (!firstWishes.empty() && wish->wishId != firstWishes.front()->BehaviourPrototype()->wishId) return false;
    }
    // Other wishes bring no hearts now. Set here, because the card with the number of hearts is made before
    // `OnWishActivated`.
    if (!firstWishes.empty() && !IsFirstWish(*wish)) wish->score = 0;
    // No other wish may become active, so waiting for one would never end.
    wish->ActiveIfHaveOtherWish = false;
    return true;
}

// ---- what becomes of wishes ----

void FirstWishesTutorial::OnWishActivated(Ref<Wish> wish) {
    if (wish->EntityRef() == guide) StopLeading();
    if (!firstWishes.empty() && !IsFirstWish(*wish->Behaviour)) wish->Behaviour->score = 0;
}

void FirstWishesTutorial::WishEnded(const Ref<Wish>& wish, bool isSatisfied) {
    if (wish->Behaviour->Silent) return;
    if (isSatisfied) ++unclaimedScores;
    LimitWishes();
    if (!firstWishes.empty()) {
        if (wish->Behaviour->wishId == firstWishes.front()->BehaviourPrototype()->wishId) {
            firstWishes.erase(firstWishes.begin());
            const auto saves = SaveHolder::SaveService();
            saves->SetInt(DONE_KEY, saves->GetInt(DONE_KEY, 0) + 1);
        } else {
            PutInOrder();
        }
    }
    if (!firstWishes.empty()) return;
    ReleaseGates();
    Destroy(this);
    using namespace Corvale::Master;
    Analytics::SendEvent(AnalyticsProviderType::Tenjin, "tj_tutorial_complete");
}

void FirstWishesTutorial::OnScoresClaimed(Ref<WishBox>) {
    --unclaimedScores;
    LimitWishes();
}

void FirstWishesTutorial::OnCharacterRegistered(Ref<Character> character) {
    if (startPoints.empty()) {
        const Ref<WishesManager> wishes = WishesManager::Instance();
        return wishes->onCharacterRegistered.RemoveAll(this, &FirstWishesTutorial::OnCharacterRegistered);
    }
    const Ref<Entity> point = startPoints.front();
    startPoints.erase(startPoints.begin());
    if (point) character->GetEntity().SetPlace(point->Position(), point->Rotation());
}

// ---- every frame ----

void FirstWishesTutorial::OnFrame() {
    if (anotherMode && !controlsTutorial) {
        Log::Warning(this, "Destroy " + Name());
        return Destroy(this);
    }
    if (holdsWishesBack && (ControlsTutorial::IsControlsTutorDone() || !controlsTutorial)) {
        holdsWishesBack = false;
        WishesManager::Instance()->SetDisabledWishesAutoAdd(false);
        LeadToFirstPet();
    }
    if (dontAllow || Time::Now() < nextLook) return;
    nextLook = Time::Now() + LOOK_AGAIN;
    // Pets go to their places ahead of time: only one wish shows at once, and the player need not wait for the next.
    WishesManager::Instance()->EndPause();
    GiveNextToSomebody();
}

/// It has just said "Come with me!" and walks ahead to its bowl. The player, who was told to look around, may stand
/// with their back to it.
void FirstWishesTutorial::LeadToFirstPet() {
    const std::vector<WishesManager::CharacterSettings>& characters = WishesManager::Instance()->CharactersList();
    const Ref<Pet> pet = characters.empty() ? nullptr : characters.front().character->Get<Pet>();
    if (!pet || !ISignpost::instance) return;
    guide = pet->EntityRef();
    UIManager::Instance()->SetButtonState("Markers", true);  // the lesson hides all signs
    ISignpost::instance->PointAt(guide, UP, pet->icon);
}

void FirstWishesTutorial::StopLeading() {
    if (ISignpost::instance) ISignpost::instance->Unpoint(guide);
    guide = nullptr;
}

/// Gives the next wish of the list to a pet if no pet has it. That can happen when a pet has lost it, and all pets now
/// have wishes that are not allowed to begin.
void FirstWishesTutorial::GiveNextToSomebody() {
    const Ref<WishesManager> wishes = WishesManager::Instance();
    Ref<WishBehaviour> running;
    if (firstWishes.empty() || wishes->IsWishScheduled(firstWishes.front(), running)) {
        missingSince = Time::Now();
        return;
    }
    // Normally `WishesManager` gives it to a free pet within a few seconds.
    if (!wishes->GetFreeCharacters(false).empty() && Time::Now() < missingSince + PATIENCE) return;
    std::vector<Ref<Character>> waiting = wishes->GetFreeCharacters(false);
    if (waiting.empty()) waiting = wishes->GetFreeCharacters(true);
    if (!waiting.empty()) wishes->ScheduleWishOnFirst(firstWishes.front(), waiting.front(), 0);
}

void FirstWishesTutorial::ReleaseGates() {
    const Ref<GameActionsManager> actions = GameActionsManager::Instance();
    GameAction::Forbid({actions->activateWish, actions->showAds}, this, false);
}

void FirstWishesTutorial::OnDestroyed() {
    if (GameStateManager::destroing() || Application::Quitting()) return;
    StopLeading();
    if (tutorOptions) tutorOptions->SetMaxWishes(maxWishes);
    Events<WishEvents>::RemoveListener(WishEvents::OnWishSatisfied, this, &FirstWishesTutorial::OnWishSatisfied);
    Events<WishEvents>::RemoveListener(WishEvents::OnWishFailed, this, &FirstWishesTutorial::OnWishFailed);
    Events<WishEvents>::RemoveListener(WishEvents::OnWishActivated, this, &FirstWishesTutorial::OnWishActivated);
    Events<GameEvents>::RemoveListener(GameEvents::OnScoresClaimed, this, &FirstWishesTutorial::OnScoresClaimed);
    const Ref<WishesManager> wishes = WishesManager::Instance();
    wishes->onCharacterRegistered.RemoveAll(this, &FirstWishesTutorial::OnCharacterRegistered);
    if (holdsWishesBack) wishes->SetDisabledWishesAutoAdd(false);
    ReleaseGates();
    const Ref<GameActionsManager> actions = GameActionsManager::Instance();
    for (const Ref<GameAction>& action : {actions->showDeilyRewards, actions->showRewardActivities})
        Allower::Join(action);
    for (const Ref<Entity>& one : activateOnDone)
        if (one) one->SetActive(true);
}
