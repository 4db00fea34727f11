#pragma once
// What the states of a HierarchicalFSM are made of. Each piece is a component on the state's entity or on one below it.

#include "engine/Prelude.h"
#include "game/States/Blackboard.h"

namespace HFSM {
class State;
}

/// Leads out of the state that lists it, as soon as somebody says so. The machine itself asks for no condition.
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

/// Runs while its state is entered.
class StateBehaviour : public Component {
public:
    /// Once, before any state is entered.
    virtual void Initialize(std::shared_ptr<Blackboard> memory) { blackboard = std::move(memory); }
    virtual void OnStateEnter() = 0;
    /// The state's entity is switched off already, and its routines have ended.
    virtual void OnStateExit() = 0;
    virtual void OnStateTick(float deltaTime) = 0;

protected:
    std::shared_ptr<Blackboard> blackboard;
};

/// One thing done when a state is entered or left.
class StateBehaviourAction : public Component {
public:
    void Initialize(std::shared_ptr<Blackboard> memory) { blackboard = std::move(memory); }
    virtual void Execute() = 0;

protected:
    std::shared_ptr<Blackboard> blackboard;
};

/// One thing done in every frame of a state.
class StateBehaviourProcessor : public Component {
public:
    void Initialize(std::shared_ptr<Blackboard> memory) { blackboard = std::move(memory); }
    virtual void Tick(float deltaTime) = 0;

protected:
    std::shared_ptr<Blackboard> blackboard;
};

/// Put together from such pieces.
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
