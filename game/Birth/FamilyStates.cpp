/*
 * Holds steps of the kitten's story as behaviours of a state machine: a mother is found and
 * brought to the basket, tasks are done, the kitten is born in a cutscene, and both cats are set
 * free. The steps share the story's blackboard, which keeps the ids of the cats and the number of
 * tasks done. Steps such as the tasks and the birth hand over by making a transition valid, while
 * another one watches the mother and sends the story back when she is gone. Listeners, locks and
 * the borrowed gait are undone in OnStateExit, because a step can also be left before its work is
 * finished.
 */
#include "game/Birth/FamilyStates.h"

#include "game/Actions/GameActionsManager.h"
#include "game/Birth/BirthKeys.h"
#include "game/Birth/MaternityBox.h"
#include "game/Common/CollectionExtensions.h"
#include "game/Common/SceneObject.h"
#include "game/Common/Signpost.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Hands/TakeItemAbility.h"
#include "game/Pets/PetAI.h"
#include "game/Pets/PetsManager.h"
#include "game/Scenes/GameController.h"
#include "game/Scenes/SceneManager2.h"
#include "game/Views/UIManager.h"
#include "game/Wishes/WishesManager.h"
#include "services/master/ads/Ads.h"

REGISTER(PrepareMotherStateBehaviour, StateBehaviour)
REGISTER(ReplaceLostMotherStateBehaviour, StateBehaviour)
REGISTER(RandomObjectiveStateBehaviour, StateBehaviour)
REGISTER(ChildbirthCutsceneStateBehaviour, StateBehaviour)
REGISTER(PrepareKitten, StateBehaviour)
REGISTER(FreeMotherAndKittenStateBehaviour, StateBehaviour)

static Ref<Pet> MotherOf(const Blackboard& memory) {
    return PetsManager::Instance()->GetPet(memory.GetString(BirthKeys::PREGNANT_CAT));
}

// ---- the mother ----

void PrepareMotherStateBehaviour::OnStateEnter() {
    wasInPaws = false;
    // If no mother can be had now, the step stays and waits for an event after which there may be
    // one.
    if (!TryAssignMother()) Listen(true);
}

void PrepareMotherStateBehaviour::OnStateExit() {
    Listen(false);
    if (layingBehaviour) layingBehaviour->OnLay.RemoveAll(this, &PrepareMotherStateBehaviour::OnLay);
    // ShowSign needs `targetPet`, so the sign goes before the reference is cleared.
    ShowSign(false);
    targetPet = nullptr;
}

void PrepareMotherStateBehaviour::OnStateTick(float) {
    const Ref<Item> item = targetPet ? targetPet->Get<Item>() : nullptr;
    const bool isInPaws = item && item->holder;
    // Only a change rewrites the text. If she is already carried when the step begins, the first
    // tick still sees a change, because OnStateEnter set `wasInPaws` to false.
    if (isInPaws == wasInPaws) return;
    wasInPaws = isInPaws;
    if (const Ref<BirthOfPetView> view = BirthOfPetView::Find())
        view->InitDescription(EDescriptionType::ONLY_DESCRIPTION, isInPaws ? "Birth/put_mother_down" : descriptionKey);
}

void PrepareMotherStateBehaviour::ShowSign(bool on) {
    if (!targetPet || !ISignpost::instance) return;
    if (on)
        ISignpost::instance->PointAt(targetPet->EntityRef(), UP, targetPet->icon);
    else
        ISignpost::instance->Unpoint(targetPet->EntityRef());
}

bool PrepareMotherStateBehaviour::TryGetMother(const std::vector<Ref<Pet>>& pets, Ref<Pet>& mother) {
    // A pet with an unfinished wish is passed over, and so are kittens, pets with `IsIap` and pets
    // that aren't registered with the wishes manager.
    std::vector<Ref<Pet>> candidates;
    for (const Ref<Pet>& pet : pets) {
        const Ref<WishBehaviour> wish = pet->Get<WishBehaviour>();
        const bool isIdle = !wish || wish->State() == WishBehaviourState::Done;
        if (!pet->IsIap && !pet->IsKitten && isIdle &&
            WishesManager::Instance()->IsCharacterRegistered(Ref<Character>(pet)))
            candidates.push_back(pet);
    }
    mother = CollectionExtensions::GetRandomItem(candidates);
    return bool(mother);
}

/// The mother who was chosen before, or another pet if she does not exist any more. Null while she is on holiday,
/// because the story waits for her.
Ref<Pet> PrepareMotherStateBehaviour::FindMother() {
    if (blackboard->HasKey(BirthKeys::PREGNANT_CAT))
        if (const Ref<Pet> chosen = MotherOf(*blackboard)) return chosen->GetEntity().Active() ? chosen : nullptr;
    Ref<Pet> mother;
    if (!TryGetMother(PetsManager::Instance()->ActivePets(), mother)) return nullptr;
    // Saved at once, so that the story keeps the same mother when the game is started again.
    blackboard->SetString(BirthKeys::PREGNANT_CAT, mother->Id());
    hfsm->Save();
    return mother;
}

template <class Status> void PrepareMotherStateBehaviour::HandleStatus(const Ref<Pet>& mother) {
    Ref<Status> status;
    // Has to be read before SetStatus, after which she would have the status in any case.
    const bool wasMother = mother->TryGetStatus(status);
    if (wasMother && status->isLayed) return transition->SetValid(true);
    mother->SetStatus<Status>();
    const Ref<MaternityBox> box = SceneObject::Find<MaternityBox>();
    if (!box) return Log::Error(this, "[Birth] there is no basket");
    targetPet = mother;
    layingBehaviour = box->SetMother(mother);
    // She is in the basket already and only changes her pose, or she lay there when the player left the house.
    if (layingBehaviour->running || wasMother) {
        box->PlaceMother(mother);
        return OnLay();
    }
    // She still has to be brought to the basket; OnLay makes the transition valid when she lies
    // there.
    layingBehaviour->OnLay.Add(this, &PrepareMotherStateBehaviour::OnLay);
    ShowSign(true);
}

// True means that a mother was found, not that she lies in the basket. On false the step goes on
// listening for a better moment.
bool PrepareMotherStateBehaviour::TryAssignMother() {
    const Ref<Pet> mother = FindMother();
    if (!mother) return false;
    if (isChildCare)
        HandleStatus<ChildCarePetStatus>(mother);
    else
        HandleStatus<PregnantPetStatus>(mother);
    if (const Ref<BirthOfPetView> view = BirthOfPetView::Find()) {
        view->Tell(EHeaderIconType::NONE, headerType, headerKey, descriptionKey);
        view->Show();
    }
    return true;
}

void PrepareMotherStateBehaviour::OnLay() {
    Ref<PregnantPetStatus> expecting;
    Ref<ChildCarePetStatus> caring;
    // Which of the two statuses she has depends on `isChildCare`. The mark lets HandleStatus
    // finish at once when she comes here again with the same status.
    if (targetPet && targetPet->TryGetStatus(expecting)) expecting->isLayed = true;
    if (targetPet && targetPet->TryGetStatus(caring)) caring->isLayed = true;
    ShowSign(false);
    if (layingBehaviour) layingBehaviour->OnLay.RemoveAll(this, &PrepareMotherStateBehaviour::OnLay);
    transition->SetValid(true);
}

void PrepareMotherStateBehaviour::Listen(bool on) {
    // Keeps the listeners from being added twice, and lets OnStateExit switch them off without
    // knowing whether they were on.
    if (on == isListening) return;
    isListening = on;
    const Ref<WishesManager> wishes = WishesManager::Instance();
    if (on) {
        Events<WishEvents>::AddListener(WishEvents::OnWishDone, this, &PrepareMotherStateBehaviour::OnWishDone);
        Events<GameEvents>::AddListener(GameEvents::PetUnArchived, this, &PrepareMotherStateBehaviour::PetCameHome);
        if (wishes) wishes->onCharacterRegistered.Add(this, &PrepareMotherStateBehaviour::OnCharacterRegistered);
    } else {
        Events<WishEvents>::RemoveListener(WishEvents::OnWishDone, this, &PrepareMotherStateBehaviour::OnWishDone);
        Events<GameEvents>::RemoveListener(GameEvents::PetUnArchived, this, &PrepareMotherStateBehaviour::PetCameHome);
        if (wishes) wishes->onCharacterRegistered.RemoveAll(this, &PrepareMotherStateBehaviour::OnCharacterRegistered);
    }
}

void PrepareMotherStateBehaviour::OnCharacterRegistered(Ref<Character>) {
    GameController::Invoke(Callback<>(this, &PrepareMotherStateBehaviour::DeferredAssignMother), 0.5f);
}

void PrepareMotherStateBehaviour::DeferredAssignMother() {
    // This call comes half a second after the registration. By then the step may have been left,
    // which shows in `isListening`.
    if (isListening && TryAssignMother()) Listen(false);
}

void ReplaceLostMotherStateBehaviour::OnStateTick(float) {
    if (mother) return;
    // The reference held a pet and is now empty, so the mother is gone and the story goes back to
    // `firstStep`. Resetting `hasMother` makes this happen once for her; later ticks look for the
    // mother who takes her place. While none has been found yet, only the lookup is repeated.
    if (std::exchange(hasMother, false)) return Get<HFSM::State>()->ChangeSubState(firstStep);
    mother = MotherOf(*blackboard);
    hasMother = bool(mother);
}

// ---- tasks ----

void RandomObjectiveStateBehaviour::OnStateEnter() {
    transitionToAwait->SetValid(false);
    transitionToNextStage->SetValid(false);
    // The game was closed after the last task.
    if (Count() >= objectivesCount) return transitionToNextStage->SetValid(true);
    if (const Ref<BirthOfPetView> view = BirthOfPetView::Find()) view->Show();
    StartObjective();
}

void RandomObjectiveStateBehaviour::StartObjective() {
    constexpr float RETRY = 2;  // seconds
    switch (objectives->Start(objectiveType, Count(), objectivesCount, running)) {
        case BirthOfPetObjectives::Answer::Started:
            running->OnDone.Add(this, &RandomObjectiveStateBehaviour::OnObjectiveDone);
            break;
        // A task that can't be drawn counts as done, or the story would stand still here.
        case BirthOfPetObjectives::Answer::NothingToDo: CountOne(); break;
        case BirthOfPetObjectives::Answer::NotNow:
            // OnStateTick counts this down and then calls StartObjective again, which may set it
            // anew.
            retryTimer = RETRY;
            if (objectiveType == EObjective::FreeKitten) AskForKittenInPaws();
            break;
    }
}

// Changes the text only if the player is holding the kitten. When the task can't start for another
// reason, the text stays as it is.
void RandomObjectiveStateBehaviour::AskForKittenInPaws() const {
    const Ref<Pet> kitten = KittenActivator::GetKitten(*blackboard);
    const Ref<Item> item = kitten ? kitten->Get<Item>() : nullptr;
    const Ref<BirthOfPetView> view = BirthOfPetView::Find();
    if (item && item->holder && view) view->InitDescription(EDescriptionType::ONLY_DESCRIPTION, "Birth/put_down");
}

void RandomObjectiveStateBehaviour::OnStateTick(float deltaTime) {
    if (retryTimer <= 0) return;
    retryTimer -= deltaTime;
    if (retryTimer <= 0) StartObjective();
}

void RandomObjectiveStateBehaviour::OnObjectiveDone(Ref<Objective> objective) {
    // The same objective may be drawn again later. A listener left on it would then count that
    // task twice.
    objective->OnDone.RemoveAll(this, &RandomObjectiveStateBehaviour::OnObjectiveDone);
    // Cleared before CountOne makes a transition valid, because OnStateExit cancels whatever is
    // still in `running`.
    running = nullptr;
    CountOne();
}

void RandomObjectiveStateBehaviour::CountOne() {
    // With `objectivesCount` 3 and one task done, the count becomes 2 and leads to the wait; the
    // task after that makes it 3 and opens the next stage. The count is stored before the
    // transition becomes valid, so the state that follows reads the new one.
    const int count = Count() + 1;
    objectives->UpdateBarView(count, objectivesCount);
    blackboard->SetInt(counterId, count);
    (count < objectivesCount ? transitionToAwait : transitionToNextStage)->SetValid(true);
}

void RandomObjectiveStateBehaviour::OnStateExit() {
    transitionToAwait->SetValid(false);
    transitionToNextStage->SetValid(false);
    retryTimer = 0;
    // Another chapter has begun while the task was running.
    if (const Ref<Objective> unfinished = std::exchange(running, nullptr)) {
        // Unsubscribed first, so that the cancelled task can't be counted as done.
        unfinished->OnDone.RemoveAll(this, &RandomObjectiveStateBehaviour::OnObjectiveDone);
        objectives->Cancel(unfinished);
    }
    // The count and the used marks were only set in the blackboard so far.
    objectives->Save();
}

void RandomObjectiveStateBehaviour::Check(ContentCheck& check) const {
    check.Needs(objectives, "objectives");
    check.Needs(transitionToAwait, "transitionToAwait");
    check.Needs(transitionToNextStage, "transitionToNextStage");
    check.AtLeast(objectivesCount, 1, "objectivesCount");
    check.That(!counterId.empty(), "counterId is missing");
}

// ---- the birth ----

static Routine PlayBirthMusic() {
    constexpr float QUIET = 0.001f, FADE = 0.5f;  // seconds
    const Ref<SoundManager> sounds = SoundManager::Instance();
    const int melody = sounds->PlaySound(AudioClipID::kitty_born, false, SceneObject::Find<Entity>("Player"));
    sounds->QuietMusic(&melody, QUIET, FADE);
    // Looks the sound up anew in each frame and ends when it is gone or has stopped. Only then
    // does the quieted music come back.
    while (const Playback* playing = SoundManager::Instance()->GetAudio(melody)) {
        if (!playing->IsPlaying()) break;
        AWAIT(NextFrame());
    }
    SoundManager::ReturnMusic(&melody);
}

/// Takes all controls from the player, who only watches.
static void ForbidPlayer(const Ref<Object>& who, bool isForbidden) {
    if (const Ref<GameActionsManager> actions = GameActionsManager::Present())
        GameAction::Forbid(
            {actions->playerMovement, actions->playerRotation, actions->lockInterface, actions->interactions}, who,
            isForbidden);
}

void ChildbirthCutsceneStateBehaviour::LockPlayer() {
    isHolding = true;
    SceneManager2::SetWatched(Ref<Object>(this), true);
    player = SceneObject::Find<FirstPersonController>("Player");
    const Ref<Entity> spot = SceneObject::Find<Entity>("ChildbirthViewPoint");
    if (player && spot) player->LockPosition(spot->Position(), spot->Forward(), eyeHeight, tilt, false);
    // An item in the player's paws would hide the kitten.
    if (const Ref<TakeItemAbility> paws = SceneObject::Find<TakeItemAbility>("Player")) paws->LeaveCurrentItem();
    ForbidPlayer(Ref<Object>(this), true);
}

void ChildbirthCutsceneStateBehaviour::ReleasePlayer() {
    // The exchange makes a second call do nothing, and so does a call without LockPlayer before
    // it.
    if (!std::exchange(isHolding, false) || Application::Quitting()) return;
    ShowHud(true);
    SceneManager2::SetWatched(Ref<Object>(this), false);
    ForbidPlayer(Ref<Object>(this), false);
    if (player) player->LockPosition({}, {}, {}, {}, true);
    player = nullptr;
}

// Switches the same things both ways, so that a call with true brings back what a call with false
// has hidden.
void ChildbirthCutsceneStateBehaviour::ShowHud(bool shown) {
    if (const Ref<Command> command = shown ? enableUiCommand : disableUiCommand) command->Execute();
    shown ? UIManager::RefreshBanner() : Corvale::Master::Ads::HideBanner();
    for (const std::string& part : hudParts) UIManager::Instance()->SetButtonState(part, shown);
    for (const Ref<Pet>& pet : PetsManager::Instance()->ActivePets())
        if (const Ref<WishBehaviour> wish = pet->Get<WishBehaviour>())
            WishesManager::Instance()->SetWishIndicatorState(wish, shown);
}

void ChildbirthCutsceneStateBehaviour::SetMotherAwake(bool awake) {
    const Ref<Pet> mother = MotherOf(*blackboard);
    const Ref<PetController> body = mother ? mother->Get<PetController>() : nullptr;
    if (!body) return;
    body->SetEnabled(awake);
    if (const Ref<PetAI> mind = mother->Get<PetAI>()) mind->SetEnabled(awake);
    // A pose is looked up only when she is put to rest, and it depends on her skeleton. On waking
    // none is played, and her controller and AI take over again.
    const Ref<Animation> pose =
        !awake && pregnantCatAnimation ? pregnantCatAnimation->GetAnimation(mother->SkeletonType) : nullptr;
    if (pose) body->animatorController->Play(pose);
}

void ChildbirthCutsceneStateBehaviour::OnStateEnter() {
    kittenAppearTimer = 0;
    isKittenAppeared = false;
    LockPlayer();
    SetMotherAwake(false);
    if (const Ref<BirthOfPetView> view = BirthOfPetView::Find()) view->Hide();
    ShowHud(false);
    // Runs on the sound manager and not on this state, so the melody plays on and the music
    // returns even after the scene has been left.
    StartTask(SoundManager::Instance().Get(), PlayBirthMusic());
}

void ChildbirthCutsceneStateBehaviour::OnStateTick(float deltaTime) {
    if (isKittenAppeared) return;
    kittenAppearTimer += deltaTime;
    if (kittenAppearTimer < delayBeforeKittenAppear) return;
    // Set before the activation, because the callback may come some frames later and the next tick
    // must not activate the kitten again.
    isKittenAppeared = true;
    const Callback<> activated(this, &ChildbirthCutsceneStateBehaviour::OnKittenActivated);
    // On false the handler is called directly; otherwise the scene would wait for a callback and
    // the player would stay locked.
    if (!kittenActivator->TryActivateKitten(blackboard, activated, true)) OnKittenActivated();
}

void ChildbirthCutsceneStateBehaviour::OnKittenActivated() {
    SetMotherAwake(true);
    transition->SetValid(true);
}

void ChildbirthCutsceneStateBehaviour::OnStateExit() {
    ReleasePlayer();
    if (const Ref<BirthOfPetView> view = BirthOfPetView::Find()) view->Idle();
}

// ---- the kitten ----

void PrepareKitten::OnStateEnter() {
    if (const Ref<Pet> mother = MotherOf(*blackboard)) mother->hasKittenAbout = true;
    const Callback<> activated(this, &PrepareKitten::OnKittenActivated);
    if (!kittenActivator->TryActivateKitten(blackboard, activated, isInMaternityBox)) OnKittenActivated();
    // If a tester jumps to this chapter, the kitten is still in the basket and could not walk to its tasks.
    if (const Ref<MaternityBox> box = isInMaternityBox ? nullptr : SceneObject::Find<MaternityBox>())
        box->FreeKitten(KittenActivator::GetKitten(*blackboard));
    const Ref<BirthOfPetView> view = BirthOfPetView::Find();
    if (!view) return;
    view->Tell(EHeaderIconType::NONE, headerType, headerKey, descriptionKey);
    view->Show();
}

void FreeMotherAndKittenStateBehaviour::OnStateEnter() {
    const Ref<Pet> kitten = KittenActivator::GetKitten(*blackboard);
    legs = kitten ? kitten->GetInChildren<PetMoveBehaviour>(true) : nullptr;
    // SetGait hands back the gait used until now, which is kept for OnStateExit.
    if (legs && firstSteps) ownGait = legs->SetGait(firstSteps);
    StartRoutine(FreeCatsCoro());
}

void FreeMotherAndKittenStateBehaviour::OnStateExit() {
    // The exchange empties `ownGait`, so the old gait is put back only once.
    if (legs && ownGait) legs->SetGait(std::exchange(ownGait, nullptr));
}

Routine FreeMotherAndKittenStateBehaviour::FreeCatsCoro() {
    constexpr float SHE_FOLLOWS = 5;  // seconds
    const Ref<MaternityBox> box = SceneObject::Find<MaternityBox>();
    if (box) box->FreeKitten(KittenActivator::GetKitten(*blackboard));
    AWAIT(Seconds(SHE_FOLLOWS));
    // Looked up after the wait, since the mother may have gone during these five seconds. The step
    // ends even then, and only her change of status is left out.
    const Ref<Pet> mother = MotherOf(*blackboard);
    if (box) box->FreeMother(mother);
    if (mother) mother->SetStatus<DefaultPetStatus>();
    transition->SetValid(true);
}
