#pragma once
// The components from which the states of a `HierarchicalFSM` are built. They are on the state's entity or below it.

#include "engine/Prelude.h"
#include "game/States/Blackboard.h"

namespace HFSM {
class State;
}

/// Leads out of the state that lists it, as soon as some code calls `SetValid(true)`.
class StateTransition final : public Component {
public:
    void SetValid(bool valid) { isValid = valid; }
    bool IsValid() const { return isValid; }

    Ref<HFSM::State> TargetState;
    std::string triggerKey;  // for designers
    FIELDS(TargetState, triggerKey)
    void Check(ContentCheck& check) const override;

private:
    bool isValid = false;
};

/// Runs while its state is the present one.
class StateBehaviour : public Component {
public:
    /// Called once, before any state is entered.
    virtual void Initialize(std::shared_ptr<Blackboard> memory) { blackboard = std::move(memory); }
    virtual void OnStateEnter() = 0;
    /// Called when the state's entity is disabled already and its routines have ended.
    virtual void OnStateExit() = 0;
    virtual void OnStateTick(float deltaTime) = 0;

protected:
    std::shared_ptr<Blackboard> blackboard;
};

/// Does one thing when a state is entered or left.
class StateBehaviourAction : public Component {
public:
    void Initialize(std::shared_ptr<Blackboard> memory) { blackboard = std::move(memory); }
    virtual void Execute() = 0;

protected:
    std::shared_ptr<Blackboard> blackboard;
};

/// Does one thing in every frame of a state.
class StateBehaviourProcessor : public Component {
public:
    void Initialize(std::shared_ptr<Blackboard> memory) { blackboard = std::move(memory); }
    virtual void Tick(float deltaTime) = 0;

protected:
    std::shared_ptr<Blackboard> blackboard;
};

/// A behaviour that consists of such actions and processors, chosen in the scene.
class ConstructedStateBehaviour final : public StateBehaviour {
public:
    void Initialize(std::shared_ptr<Blackboard> memory) override;
    void OnStateEnter() override;
    void OnStateExit() override;
    void OnStateTick(float deltaTime) override;

    std::vector<Ref<StateBehaviourAction>> enterActions, exitActions;
    std::vector<Ref<StateBehaviourProcessor>> processors;
    FIELDS(enterActions, exitActions, processors)
};
