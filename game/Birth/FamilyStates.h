#pragma once
// Steps of the kitten's story in which mother and kitten do something: lie down, have tasks, are born, go free.

#include "game/Birth/BirthOfPetObjectives.h"
#include "game/Birth/KittenActivator.h"
#include "game/Pets/Behaviours/DeviceBehaviours.h"
#include "game/Pets/Behaviours/Locomotion.h"
#include "game/Scenarios/Command.h"

class FirstPersonController;
class Wish;

/// Finds a mother, leads the player to her and waits until she lies in the basket.
/// After the birth the same for the time with her kitten.
class PrepareMotherStateBehaviour final : public StateBehaviour {
public:
    void OnStateEnter() override;
    void OnStateExit() override;
    void OnStateTick(float) override {}

    Ref<HFSM::HierarchicalFSM> hfsm;
    Ref<StateTransition> transition;
    bool isChildCare = false;
    std::string headerKey, descriptionKey;
    EHeaderType headerType = EHeaderType::DEFAULT;
    FIELDS(hfsm, transition, isChildCare, headerKey, descriptionKey, headerType)

private:
    /// False when nobody can be it now.
    bool TryAssignMother();
    Ref<Pet> FindMother();
    static bool TryGetMother(const std::vector<Ref<Pet>>& pets, Ref<Pet>& mother);
    template <class Status> void HandleStatus(const Ref<Pet>& mother);
    void OnLay();
    // She may be found later: somebody's wish is done, or somebody comes home.
    void Listen(bool on);
    void OnWishDone(Ref<Wish>) { DeferredAssignMother(); }
    void OnCharacterRegistered(Ref<Character> character);
    void PetCameHome(Ref<Pet>) { DeferredAssignMother(); }
    void DeferredAssignMother();

    Ref<PregnantLayingBehaviour> layingBehaviour;
    Ref<Pet> targetPet;
    bool isListening = false;
};

/// Belongs to a chapter that has a mother: when she is there no more, its first step looks for another one at once.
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

/// One task after the other.
class RandomObjectiveStateBehaviour final : public StateBehaviour {
public:
    void OnStateEnter() override;
    void OnStateExit() override;
    void OnStateTick(float deltaTime) override;

    Ref<BirthOfPetObjectives> objectives;
    Ref<StateTransition> transitionToAwait, transitionToNextStage;
    int objectivesCount = 2;
    EObjective objectiveType = EObjective::Mother;
    std::string counterId;  // how many are done, in the story's memory
    FIELDS(objectives, transitionToAwait, transitionToNextStage, objectivesCount, objectiveType, counterId)
    void Check(ContentCheck& check) const override;

private:
    int Count() const { return std::clamp(blackboard->GetInt(counterId), 0, objectivesCount); }
    void StartObjective();
    void OnObjectiveDone(Ref<Objective> objective);
    void CountOne();
    Ref<Objective> running;
    float retryTimer = 0;
};

/// The birth: the player watches, and a kitten lies there.
class ChildbirthCutsceneStateBehaviour final : public StateBehaviour {
public:
    void OnStateEnter() override;
    void OnStateExit() override;
    void OnStateTick(float deltaTime) override;
    void OnDestroyed() override { ReleasePlayer(); }

    Ref<AnimationsContainer> pregnantCatAnimation;
    float delayBeforeKittenAppear = 3;               // seconds
    Ref<Command> disableUiCommand, enableUiCommand;  // nothing but the picture; may be absent
    std::vector<std::string> hudParts;               // hidden as well
    float eyeHeight = 0.8f, tilt = 25;               // of the player: the basket stands on the floor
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

/// Sees to it that the kitten is there, also after a restart.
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

/// First the kitten leaves the basket, then its mother.
class FreeMotherAndKittenStateBehaviour final : public StateBehaviour {
public:
    void OnStateEnter() override;
    void OnStateExit() override;
    void OnStateTick(float) override {}

    Ref<StateTransition> transition;
    Ref<AnimationsContainer> firstSteps;  // of the kitten, until both are out
    FIELDS(transition, firstSteps)

private:
    Routine FreeCatsCoro();
    Ref<PetMoveBehaviour> legs;
    Ref<AnimationsContainer> ownGait;
};
