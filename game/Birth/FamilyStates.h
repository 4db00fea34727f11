#pragma once
// Steps of the kitten's story in which mother and kitten do something: the mother lies down in the basket, gives the
// player tasks, the kitten is born, and both leave the basket.

#include "game/Birth/BirthOfPetObjectives.h"
#include "game/Birth/KittenActivator.h"
#include "game/Pets/Behaviours/DeviceBehaviours.h"
#include "game/Pets/Behaviours/Locomotion.h"
#include "game/Scenarios/Command.h"

class FirstPersonController;
class Wish;

/// Finds a mother, shows the player where she is and waits until she lies in the basket. The story uses this step again
/// after the birth, for the time in which she cares for her kitten.
class PrepareMotherStateBehaviour final : public StateBehaviour {
public:
    void OnStateEnter() override;
    void OnStateExit() override;
    /// Tells a player who carries her to put her down.
    void OnStateTick(float) override;

    Ref<HFSM::HierarchicalFSM> hfsm;
    Ref<StateTransition> transition;
    bool isChildCare = false;
    std::string headerKey;
    std::string descriptionKey = "Birth/coming_text";  // in every chapter: another pet may have to take her place
    EHeaderType headerType = EHeaderType::DEFAULT;
    FIELDS(hfsm, transition, isChildCare, headerKey, descriptionKey, headerType)

private:
    /// False when no pet can be the mother now.
    bool TryAssignMother();
    Ref<Pet> FindMother();
    static bool TryGetMother(const std::vector<Ref<Pet>>& pets, Ref<Pet>& mother);
    template <class Status> void HandleStatus(const Ref<Pet>& mother);
    void OnLay();
    /// The sign with her face over her.
    void ShowSign(bool on);
    // While no pet can be the mother, this step tries again whenever a wish is done or a pet comes home.
    void Listen(bool on);
    void OnWishDone(Ref<Wish>) { DeferredAssignMother(); }
    void OnCharacterRegistered(Ref<Character> character);
    void PetCameHome(Ref<Pet>) { DeferredAssignMother(); }
    void DeferredAssignMother();

    Ref<PregnantLayingBehaviour> layingBehaviour;
    Ref<Pet> targetPet;
    bool isListening = false, wasInPaws = false;
};

/// For chapters that need a mother: if she is gone, the chapter starts again at its first step, which looks for another
/// one.
class ReplaceLostMotherStateBehaviour final : public StateBehaviour {
public:
    void OnStateEnter() override { Forget(); }
    void OnStateExit() override { Forget(); }
    void OnStateTick(float deltaTime) override;

    Ref<HFSM::State> firstStep;
    FIELDS(firstStep)
    void Check(ContentCheck& check) const override { check.Needs(firstStep, "firstStep"); }

private:
    void Forget() { mother = nullptr, hasMother = false; }
    Ref<Pet> mother;
    bool hasMother = false;
};

/// Gives the player one task after the other, until `objectivesCount` are done.
class RandomObjectiveStateBehaviour final : public StateBehaviour {
public:
    void OnStateEnter() override;
    void OnStateExit() override;
    void OnStateTick(float deltaTime) override;

    Ref<BirthOfPetObjectives> objectives;
    Ref<StateTransition> transitionToAwait, transitionToNextStage;
    int objectivesCount = 2;
    EObjective objectiveType = EObjective::Mother;
    std::string counterId;  // key in the blackboard: how many tasks are done
    FIELDS(objectives, transitionToAwait, transitionToNextStage, objectivesCount, objectiveType, counterId)
    void Check(ContentCheck& check) const override;

private:
    int Count() const { return std::clamp(blackboard->GetInt(counterId), 0, objectivesCount); }
    void StartObjective();
    /// It begins nothing new while it is carried, and the panel says what it waits for.
    void AskForKittenInPaws() const;
    void OnObjectiveDone(Ref<Objective> objective);
    void CountOne();
    Ref<Objective> running;
    float retryTimer = 0;
};

/// The birth. The player is held in front of the basket and watches until the kitten appears.
class ChildbirthCutsceneStateBehaviour final : public StateBehaviour {
public:
    void OnStateEnter() override;
    void OnStateExit() override;
    void OnStateTick(float deltaTime) override;
    void OnDestroyed() override { ReleasePlayer(); }

    Ref<AnimationsContainer> pregnantCatAnimation;
    float delayBeforeKittenAppear = 3;               // seconds
    Ref<Command> disableUiCommand, enableUiCommand;  // hide the HUD during the scene, and show it again; may be absent
    std::vector<std::string> hudParts;               // parts of the HUD that are hidden, too
    // Metres and degrees down: the player crouches, because the basket stands on the floor.
    float eyeHeight = 0.8f, tilt = 25;
    Ref<StateTransition> transition;
    Ref<KittenActivator> kittenActivator;
    FIELDS(pregnantCatAnimation, delayBeforeKittenAppear, disableUiCommand, enableUiCommand, hudParts, eyeHeight, tilt,
           transition, kittenActivator)

private:
    void LockPlayer();
    void ReleasePlayer();
    void ShowHud(bool shown);
    void SetMotherAwake(bool awake);
    void OnKittenActivated();
    Ref<FirstPersonController> player;
    float kittenAppearTimer = 0;
    bool isKittenAppeared = false, isHolding = false;
};

/// Makes sure that the kitten is in the house, also after the game was restarted.
class PrepareKitten final : public StateBehaviour {
public:
    void OnStateEnter() override;
    void OnStateExit() override {}
    void OnStateTick(float) override {}

    Ref<KittenActivator> kittenActivator;
    Ref<StateTransition> stateTransition;
    bool isInMaternityBox = true;
    std::string headerKey, descriptionKey;
    EHeaderType headerType = EHeaderType::DEFAULT;
    FIELDS(kittenActivator, stateTransition, isInMaternityBox, headerKey, descriptionKey, headerType)

private:
    void OnKittenActivated() { stateTransition->SetValid(true); }
};

/// The kitten leaves the basket, and its mother follows.
class FreeMotherAndKittenStateBehaviour final : public StateBehaviour {
public:
    void OnStateEnter() override;
    void OnStateExit() override;
    void OnStateTick(float) override {}

    Ref<StateTransition> transition;
    Ref<AnimationsContainer> firstSteps;  // how the kitten walks until both are out
    FIELDS(transition, firstSteps)

private:
    Routine FreeCatsCoro();
    Ref<PetMoveBehaviour> legs;
    Ref<AnimationsContainer> ownGait;
};
