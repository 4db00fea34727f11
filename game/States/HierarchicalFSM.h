#pragma once
// A story in chapters that survives a restart: states drawn as entities, the chapters below one root, their steps below
// them. It remembers the chapter and what the states wrote down; inside a chapter it begins with the first step again.

#include "game/Common/IBootstrapService.h"
#include "game/States/StateBehaviour.h"

namespace HFSM {

class HierarchicalFSM;

class State final : public Component {
public:
    /// Everything below it too; leaves it switched off.
    void Initialize(HierarchicalFSM& owner, Ref<State> parent);
    /// The first step is entered completely before the state's own behaviours are.
    void Enter();
    void Exit();
    /// Transitions first; then the step, then the behaviours. Ends where one of them leaves the state.
    void Tick(float deltaTime);
    void ChangeSubState(Ref<State> newState);
    Ref<State> CurrentSubState() const { return currentSubState; }

    // Set in the scene.
    bool isDefaultState = false;                    // the step with which its parent begins
    bool isSubState = false;                        // a step: entering it changes its parent's step, not the chapter
    std::vector<Ref<StateTransition>> transitions;  // the first valid one counts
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
    /// Goes on with the saved chapter, or begins with the first.
    Routine InitializeAsync() override;
    bool IsInitialized() const override { return isInitialized; }

    /// Also to the present one, which is then entered anew. Saves.
    void ChangeRootState(Ref<State> newState);
    /// Nothing for a name that no chapter has.
    void ChangeRootState(const std::string& stateName);
    /// The same for scripts and buttons.
    void JumpTo(std::string stateName) { ChangeRootState(stateName); }
    METHODS(JumpTo)
    /// Memory and chapter reach the disk at once.
    void Save();

    const std::shared_ptr<::Blackboard>& Blackboard() const { return blackboard; }
    Ref<Entity> StatesRoot() const { return statesRoot; }
    Ref<State> CurrentState() const { return currentState; }
    /// Of the present chapter; empty before the machine has started.
    std::string Chapter() const { return currentState ? currentState->Name() : ""; }

    void OnFrame() override {
        if (currentState) currentState->Tick(Time::Delta());
    }
    void Check(ContentCheck& check) const override;

    // Set in the scene.
    Ref<State> defaultState;
    std::string saveKey;
    Ref<Entity> statesRoot;  // the chapters lie directly below it; their names are saved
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
