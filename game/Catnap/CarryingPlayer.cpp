/*
 * Lets the player ride by hanging the creature under the player, who does the actual walking.
 * Activate() finds the player's parts and starts TakeSaddlePlace(), which mounts in timed steps;
 * meanwhile CarryingPlayerBehaviour reads the player's axes and picks clips to match.
 * StartDismount() can come between any two of those steps, so whatever a step changes must be
 * undone there, with a check whether it happened at all. The last two behaviours serve the other
 * ride, a pet on the creature, and follow the flags of CarryingCat.
 */
#include "game/Catnap/CarryingPlayer.h"

#include <algorithm>
#include <cmath>

#include "engine/navigation/Navigation.h"
#include "game/Actions/GameActionsManager.h"
#include "game/Catnap/ButtonCatnapSwitcher.h"
#include "game/Catnap/CarryingCat.h"
#include "game/Hands/TakeItemAbility.h"
#include "game/Pets/Behaviours/Locomotion.h"
#include "game/Sound/SoundManager.h"

REGISTER(FakeSaddleItem, Item)
REGISTER(CarryingPlayer)
REGISTER(CarryingPlayerBehaviour, CatnapBehaviour)
REGISTER(StartCarryingCatBehaviour, CatnapBehaviour)
REGISTER(FinishCarryingCatBehaviour, CatnapBehaviour)

void FakeSaddleItem::Removed() {
    holder = nullptr;
    ApplyScaleInPlace();
}

// ---- getting on ----

bool CarryingPlayer::Init(const Ref<IItemHolder>& holder) {
    const Ref<Entity> who = holder ? holder->Holder() : nullptr;
    player = who ? who->Get<FirstPersonController>() : nullptr;
    hands = who ? who->GetInChildren<PlayerAnimatorController>(true) : nullptr;
    taker = dynamic_cast<TakeItemAbility*>(ObjectOf(holder.Get()));
    // Names the first part that was not found. Any gap makes Init() return false, and Activate()
    // then leaves before it has changed the player.
    const char* missing = !player  ? "FirstPersonController"
                          : !hands ? "PlayerAnimatorController"
                          : !taker ? "TakeItemAbility"
                                   : nullptr;
    if (missing) Log::Error(this, Format("Cant get - {0}", missing));
    return !missing;
}

// Called with (true, true) while mounting, (false, true) once seated and (false, false) after the
// ride, so the paws stay blocked throughout. The bans are made in this component's name, and must
// be lifted in the same name.
void CarryingPlayer::Forbid(bool movement, bool paws) {
    const Ref<GameActionsManager> actions = GameActionsManager::Present();
    if (!actions) return;
    const Ref<Object> self(this);
    GameAction::Forbid({actions->playerMovement, actions->playerRotation, actions->lockInterface}, self, movement);
    GameAction::Forbid({actions->takeItem, actions->applyItem, actions->throwItem}, self, paws);
}

void CarryingPlayer::Activate(Ref<IItemHolder> holder) {
    if (isCarryingActive || !Init(holder)) return;
    isCarryingActive = true;
    // Removed before it is added, so that there is one subscription however often rides start.
    _catnapAI->SelfDismount.RemoveAll(this, &CarryingPlayer::StartDismount);
    _catnapAI->SelfDismount.Add(this, &CarryingPlayer::StartDismount);
    Forbid(true, true);
    _catnapAI->StartCarryingPlayer(player);
    if (_homeEntryBlockerTemplate) {
        entryBlocker = Clone(_homeEntryBlockerTemplate, _homeEntryBlockerTemplate->Parent());
        entryBlocker->SetActive(true);
    }
    mounting = StartRoutine(TakeSaddlePlace());
    ReportCatnap("player_riding");
}

void CarryingPlayer::HoldOn() {
    if (_saddleHandsAnimationSettings)
        hands->PlayClip(_saddleHandsAnimationSettings->clip, _saddleHandsAnimationSettings->hand);
    if (!_fakeSaddleItemTemplate) return;
    fakeItem = CloneOf(_fakeSaddleItemTemplate);
    fakeItem->GetEntity().SetActive(true);
    taker->Take(Ref<Item>(fakeItem));
}

// With the default pauses the paws take hold at 0.4 s, the creature is attached at 0.7 s, and at
// 0.9 s it moves to its exact place and the player may walk.
Routine CarryingPlayer::TakeSaddlePlace() {
    if (const Ref<ButtonCatnapSwitcher> buttons = ButtonCatnapSwitcher::Find()) buttons->ActiveCatnapButtons();
    player->LockPosition(_playerSaddleTarget->Position(), _playerSaddleTarget->Forward(), _hightBeforeMount,
                         std::nullopt, false);
    AWAIT(Seconds(_activatePause1));
    HoldOn();
    if (const Ref<CharacterBody> body = player->Get<CharacterBody>()) {
        // Kept before the larger capsule replaces it. StartDismount() reads a radius above 0 as
        // the sign that the swap took place, so a ride broken off before this step leaves the
        // collider alone.
        ownCapsule = {body->Radius(), body->Height()};
        body->SetCapsule(riderCapsule.x, riderCapsule.y);
    }
    player->LockPosition(std::nullopt, std::nullopt, _hightOnMount, std::nullopt, true);
    AWAIT(Seconds(_activatePause2));
    const Ref<Entity> creature = _catnapAI->EntityRef();
    creature->SetParent(player->EntityRef());
    SoundManager::Instance()->PlaySound(_sitAudioClip, false, creature);
    AWAIT(Seconds(_activatePause3));
    creature->SetLocalPosition(_correctorUnderPlayerPosition);
    creature->SetLocalRotation(NO_TURN);
    // Walking is allowed only now that the creature has its final place under the player.
    Forbid(false, true);
}

// ---- getting off ----

void CarryingPlayer::LetGo() {
    if (hands) hands->ResetHands();
    // Taken out of the paws before it is destroyed, and only if it is still what they hold;
    // another item stays where it is.
    if (taker && fakeItem && taker->CurrentItem() == Ref<Item>(fakeItem)) taker->Remove();
    if (fakeItem) Destroy(fakeItem->EntityRef());
    fakeItem = nullptr;
}

void CarryingPlayer::StartDismount() {
    // The flag falls first, so a second call, even one caused by the steps below, returns here.
    if (!std::exchange(isCarryingActive, false)) return;
    // Stopped before anything is undone, or a later mounting step would attach the creature again.
    mounting.Stop();
    if (_catnapAI) {
        _catnapAI->SelfDismount.RemoveAll(this, &CarryingPlayer::StartDismount);
        if (const Ref<Entity> creature = _catnapAI->EntityRef(); creature->Parent()) {
            creature->SetParent(nullptr);
            // Under the player the creature hung at an offset, so it takes over the player's
            // height. With the player at 2 m and an offset of -0.3 m, it goes from 1.7 to 2 m.
            creature->SetPosition({creature->Position().x,
                                   player ? player->GetEntity().Position().y : creature->Position().y,
                                   creature->Position().z});
        }
        _catnapAI->DismountPlayer();
    }
    if (const Ref<ButtonCatnapSwitcher> buttons = ButtonCatnapSwitcher::Find()) buttons->ActivateBaseButtons();
    Destroy(entryBlocker);
    entryBlocker = nullptr;
    LetGo();
    if (const Ref<CharacterBody> body = player ? player->Get<CharacterBody>() : nullptr; body && ownCapsule.x > 0)
        body->SetCapsule(ownCapsule.x, ownCapsule.y);
    ownCapsule = Vec2(0);
    if (player) player->LockPosition({}, {}, {}, {}, true);
    Forbid(false, false);
    StepAside();
}

/// Moves the player out of the creature to a free place beside it.
void CarryingPlayer::StepAside() const {
    constexpr float AWAY = 1.4f, SECONDS = 0.4f;
    if (!player || !player->ActiveAndEnabled()) return;
    const Entity& body = player->GetEntity();
    // Tried in this order: behind, right, left. A player at z = 5 who looks along +z is first
    // offered z = 3.6. If no side is free, the player stays put.
    for (const Vec3& side : {-body.Forward(), body.Right(), -body.Right()}) {
        const Vec3 place = body.Position() + side * AWAY;
        if (!Navigation::IsStraightFree(body.Position(), place, "Player")) continue;
        return player->ControllPlayer(SECONDS, {}, place, std::nullopt, std::nullopt, std::nullopt, false);
    }
}

void CarryingPlayer::OnFrame() {
    const bool wantsOff = dismount.IsReleased();
    if (isCarryingActive && wantsOff) StartDismount();
}

void CarryingPlayer::OnDisabled() {
    if (!Application::Quitting()) StartDismount();
}

void CarryingPlayer::Check(ContentCheck& check) const {
    check.Needs(_catnapAI, "_catnapAI");
    check.Needs(_playerSaddleTarget, "_playerSaddleTarget");
}

// ---- the creature under its rider ----

void CarryingPlayerBehaviour::Enter() {
    CatnapBehaviour::Enter();
    Play(anim);
    SetBusy(true);
    pet->SetEnabled(false);
    isMoving = false;
}

Routine CarryingPlayerBehaviour::Job() {
    // Runs as long as a rider is set; the same reference decides IsValid().
    while (const FirstPersonController* rider = condition->FirstPersonController.Get()) {
        ShowMove(*rider);
        ShowTurn(*rider);
        AWAIT(NextFrame());
    }
}

void CarryingPlayerBehaviour::ShowMove(const FirstPersonController& rider) {
    const float ahead = rider.verticalAxis, aside = std::abs(rider.horizontalAxis);
    // The stronger axis sets the pace, and only walking back makes it negative. Ahead -0.8 with
    // aside 0.3 gives -0.8, the walk clip in reverse; ahead 0.2 with aside 0.6 gives 0.6.
    const float pace = std::abs(ahead) > aside ? ahead : aside;
    const bool moves = std::abs(pace) > _detectMoveLimit;
    // A clip is started only when standing changes to walking or back, or it would begin anew each
    // frame.
    if (moves != isMoving) Play((isMoving = moves) ? _walkAnimtionContainer : anim);
    controller->SetSpeed(moves ? std::clamp(pace, -1.0f, 1.0f) : 1.0f);
}

void CarryingPlayerBehaviour::ShowTurn(const FirstPersonController& rider) {
    // Beyond the limit just the direction counts: a lookX of 0.3 and one of 2 both ask for 0.5,
    // while 0.05 asks for 0.
    const float wanted = rider.lookX > _lookLimit ? _maxTurnWeight : rider.lookX < -_lookLimit ? -_maxTurnWeight : 0;
    // The blend share grows while the lean is under way, by 0.5 a second with the default speed,
    // and starts again from 0 once the lean is within 0.01 of its goal.
    turnTime += Time::Delta() * _rotationSpeed;
    turn = Blend(turn, wanted, turnTime);
    if (std::abs(turn - wanted) <= _turningAccuracy) turnTime = 0;
    controller->anim->SetFloat("Turn", std::clamp(turn, -_maxTurnWeight, _maxTurnWeight));
    // The layer keeps a weight of at least 0.2, even when the creature looks straight ahead.
    controller->anim->SetLayerWeight(LEAN_LAYER, std::max(_minTurnWeight, std::abs(turn)));
}

void CarryingPlayerBehaviour::Exit() {
    CatnapBehaviour::Exit();
    SetBusy(false);
    if (pet) pet->SetEnabled(true);
    if (controller && controller->anim)
        controller->anim->SetFloat("Turn", 0), controller->anim->SetLayerWeight(1, 0), controller->SetSpeed(1);
    if (!condition) return;
    // Without this IsValid() would stay true and the behaviour could be chosen again with no one
    // riding.
    condition->FirstPersonController = nullptr;
    condition->ForgetWay();
}

// ---- a pet on its back ----

bool StartCarryingCatBehaviour::IsValid(PetBehaviourCondition&) { return _carryingCat && _carryingCat->Starting(); }

void StartCarryingCatBehaviour::Enter() {
    CatnapBehaviour::Enter();
    Play(anim);
    // Clears the flag that made this behaviour valid, so the reaction comes once per ride.
    _carryingCat->FinishStart();
    SoundManager::Instance()->PlaySound(_sitAudioClip, false, pet->EntityRef());
}

bool FinishCarryingCatBehaviour::IsValid(PetBehaviourCondition& blackboard) {
    // The ride's own flag falls as soon as the pet is off, and isWaiting then keeps this behaviour
    // valid through the pause that follows.
    return isWaiting || (_carryingCat && _carryingCat->IsCarryingActive() &&
                         (blackboard.Deactivating || _carryingCat->IsTimerFinished()));
}

void FinishCarryingCatBehaviour::Enter() {
    CatnapBehaviour::Enter();
    Play(anim);
    _carryingCat->Dismount();
    isWaiting = true;
}

// Dismount() merely asks the pet to leave. The loop waits until its Exit() has reported back, and
// the creature then holds still for the delay, 0.8 s by default.
Routine FinishCarryingCatBehaviour::Job() {
    while (_carryingCat && _carryingCat->IsCarryingActive()) AWAIT(NextFrame());
    AWAIT(Pause(_delayToDismount));
    isWaiting = false;
}
