#pragma once
// The player's ride on the creature. In fact the player walks as usual, and the creature is attached under the player.

#include "game/Catnap/CatnapBehaviours.h"
#include "game/Items/HandsAnimationSettings.h"
#include "game/Player/FirstPersonController.h"
#include "game/Views/WorldButton.h"

class ButtonCatnapSwitcher;
class PlayerAnimatorController;
class TakeItemAbility;

/// A stand-in for the saddle that the player's paws "hold" during the ride. The player cannot put it down.
class FakeSaddleItem final : public Item {
public:
    void Removed() override;
    bool CanBePut() const override { return false; }
};

class CarryingPlayer final : public Component {
public:
    void Activate(Ref<IItemHolder> holder);
    /// Ends the ride at once, whatever stage it has reached. May be called more than once.
    void StartDismount();
    bool IsCarryingActive() const { return isCarryingActive; }

    void OnFrame() override;
    void OnDisabled() override;

    // Set in the template.
    Ref<CatnapAI> _catnapAI;
    Ref<Entity> _playerSaddleTarget;  // where the player is moved to get on, and the direction to look in
    Ref<HandsAnimationSettings> _saddleHandsAnimationSettings;
    Ref<FakeSaddleItem> _fakeSaddleItemTemplate;
    Vec3 _correctorUnderPlayerPosition{0};  // the creature's place relative to the player's feet
    Ref<Entity> _homeEntryBlockerTemplate;  // keeps the rider out of the house; set by the chair
    float _activatePause1 = 0.4f, _activatePause2 = 0.3f, _activatePause3 = 0.2f;  // seconds
    float _hightBeforeMount = 3, _hightOnMount = 2.6f;  // metres; height of the player's eyes
    // Metres, radius and height of the player's collider during the ride: large enough that the creature's head passes
    // no fence.
    Vec2 riderCapsule{0.7f, 2.2f};
    Ref<AudioClip> _sitAudioClip = AudioClip::Named("catnap_sit");
    FIELDS(_catnapAI, _playerSaddleTarget, _saddleHandsAnimationSettings, _fakeSaddleItemTemplate,
           _correctorUnderPlayerPosition, _homeEntryBlockerTemplate, _activatePause1, _activatePause2, _activatePause3,
           _hightBeforeMount, _hightOnMount, riderCapsule, _sitAudioClip)
    void Check(ContentCheck& check) const override;

private:
    bool Init(const Ref<IItemHolder>& holder);
    void Forbid(bool movement, bool paws);
    void HoldOn();
    void LetGo();
    void StepAside() const;
    Routine TakeSaddlePlace();

    Ref<FirstPersonController> player;
    Ref<PlayerAnimatorController> hands;
    Ref<TakeItemAbility> taker;
    Ref<FakeSaddleItem> fakeItem;
    Ref<Entity> entryBlocker;
    Vec2 ownCapsule{0};
    RoutineHandle mounting;
    bool isCarryingActive = false;
    WorldButton dismount{"Dismount"};
};

/// The creature's behaviour under its rider: it only plays clips for standing, walking and turning.
class CarryingPlayerBehaviour final : public CatnapBehaviour {
public:
    bool IsValid(PetBehaviourCondition& blackboard) override { return bool(blackboard.FirstPersonController); }
    void Enter() override;
    Routine Job() override;
    void Exit() override;

    Ref<AnimationsContainer> _walkAnimtionContainer;  // `anim` is for standing
    float _detectMoveLimit = 0.09f, _lookLimit = 0.09f;
    float _rotationSpeed = 0.5f, _maxTurnWeight = 0.5f, _minTurnWeight = 0.2f, _turningAccuracy = 0.01f;
    FIELDS(_walkAnimtionContainer, _detectMoveLimit, _lookLimit, _rotationSpeed, _maxTurnWeight, _minTurnWeight,
           _turningAccuracy)

private:
    void ShowMove(const FirstPersonController& rider);
    void ShowTurn(const FirstPersonController& rider);
    bool isMoving = false;
    float turnTime = 0, turn = 0;
};

/// The creature reacts to a pet on its back.
class StartCarryingCatBehaviour final : public CatnapBehaviour {
public:
    bool IsValid(PetBehaviourCondition& blackboard) override;
    void Enter() override;
    Routine Job() override { AWAIT(NextFrame()); }

    Ref<CarryingCat> _carryingCat;
    Ref<AudioClip> _sitAudioClip = AudioClip::Named("catnap_sit");
    FIELDS(_carryingCat, _sitAudioClip)
};

/// The creature holds still until that pet has hopped down.
class FinishCarryingCatBehaviour final : public CatnapBehaviour {
public:
    bool IsValid(PetBehaviourCondition& blackboard) override;
    void Enter() override;
    Routine Job() override;

    Ref<CarryingCat> _carryingCat;
    float _delayToDismount = 0.8f;  // seconds
    FIELDS(_carryingCat, _delayToDismount)

private:
    bool isWaiting = false;
};
