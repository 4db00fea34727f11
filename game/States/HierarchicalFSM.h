#pragma once
// A story in chapters that goes on after a restart of the game. Each state is an entity: the chapters are children of
// one root, their steps are children of the chapters. The present chapter and the blackboard are saved. After a restart
// the chapter begins again with its first step.

#include "game/Common/IBootstrapService.h"
#include "game/States/StateBehaviour.h"

namespace HFSM {

class HierarchicalFSM;

class State final : public Component {
public:
    /// Also initializes all states below this one, and leaves them disabled.
    void Initialize(HierarchicalFSM& owner, Ref<State> parent);
    /// Enters the first step, and after it the state's own behaviours.
    void Enter();
    void Exit();
    /// Checks the transitions, then runs the step and the behaviours. Stops as soon as one of them has left the state.
    void Tick(float deltaTime);
    void ChangeSubState(Ref<State> newState);
    Ref<State> CurrentSubState() const { return currentSubState; }

    // Set in the scene.
    bool isDefaultState = false;  // true for the step with which its parent begins
    bool isSubState = false;      // true for a step: entering it changes the step of its parent, not the chapter
    std::vector<Ref<StateTransition>> transitions;  // the first valid one is taken
    std::vector<Ref<StateBehaviour>> behaviours;
    FIELDS(isDefaultState, isSubState, transitions, behaviours)

private:
    bool TryTransition();

    Ref<HierarchicalFSM> machine;
    std::vector<Ref<State>> subStates;
    Ref<State> superState, currentSubState;
    bool isEntered = false;
};

class HierarchicalFSM final : public Component, public IBootstrapService {
public:
    /// Continues with the saved chapter, or begins with the first.
    Routine InitializeAsync() override;
    bool IsInitialized() const override { return isInitialized; }

    /// Goes to a chapter and saves. If it is the present one, it is entered anew.
    void ChangeRootState(Ref<State> newState);
    /// Does nothing when no chapter has that name.
    void ChangeRootState(const std::string& stateName);
    /// The same for scripts and buttons.
    void JumpTo(std::string stateName) { ChangeRootState(stateName); }
    METHODS(JumpTo)
    /// Writes the blackboard and the chapter to disk at once.
    void Save();

    const std::shared_ptr<::Blackboard>& Blackboard() const { return blackboard; }
    Ref<Entity> StatesRoot() const { return statesRoot; }
    Ref<State> CurrentState() const { return currentState; }
    /// Name of the present chapter; empty before the machine has started.
    std::string Chapter() const { return currentState ? currentState->Name() : ""; }

    void OnFrame() override {
        if (currentState) currentState->Tick(Time::Delta());
    }
    void Check(ContentCheck& check) const override;

    // Set in the scene.
    Ref<State> defaultState;
    std::string saveKey;
    Ref<Entity> statesRoot;  // parent of the chapters; the saved game refers to these by name, so do not rename them
    FIELDS(defaultState, saveKey, statesRoot)

private:
    bool TryLoad();
    Ref<State> FindRootState(const std::string& name) const;

    std::shared_ptr<::Blackboard> blackboard = std::make_shared<::Blackboard>();
    std::vector<Ref<State>> states;
    Ref<State> currentState;
    bool isInitialized = false;
};

}  // namespace HFSM
