#pragma once
// States and the one-shot triggers between them. A machine is a state itself, so machines nest.

#include <map>
#include <stdexcept>
#include <utility>
#include <vector>

#include "engine/Prelude.h"

namespace SimpleFSM {

class IFSMState {
public:
    virtual ~IFSMState() = default;
    virtual const std::string& id() const = 0;
    virtual void Enter() = 0;
    virtual void Update() = 0;
    virtual void Exit() = 0;
};

/// The condition for going from one state to another.
class ITransitionCondition {
public:
    virtual ~ITransitionCondition() = default;
    /// Called after every check, fulfilled or not. A trigger resets itself here.
    virtual void UpdateCondition() = 0;
    virtual bool IsFulfilled() const = 0;
};

/// A condition that knows between which states it stands. T is the type of the states' names.
template <class T> class TransitionCondition : public ITransitionCondition {
public:
    T fromState{}, toState{};
};

/// T is the type of the states' names.
template <class T> class FiniteStateMachine final : public Object, public IFSMState {
public:
    explicit FiniteStateMachine(std::string name = "") : name(std::move(name)) {}

    /// Throws when there is a state with that name already.
    void AddState(const T& id, Ref<IFSMState> state, bool defaultState = false) {
        if (states.contains(id)) throw std::logic_error("State " + id + " already added to " + name);
        states[id] = state;
        if (defaultState) defaultStateID = id;
    }
    /// There is only one transition between two states, so a later condition replaces the first.
    void AddTransition(const T& state1, const T& state2, Ref<ITransitionCondition> condition) {
        Edges& edges = transitions[state1];
        if (auto* known = FindFirst(edges, [&](const auto& edge) { return edge.first == state2; }))
            known->second = condition;
        else
            edges.emplace_back(state2, condition);
        FollowEdges();
    }
    void AddTransition(Ref<TransitionCondition<T>> condition) {
        AddTransition(condition->fromState, condition->toState, condition);
    }
    void SetDefaultState(const T& id) { defaultStateID = id; }

    void Enter() override {
        Become(defaultStateID);
        if (currentState) currentState->Enter();
        FollowEdges();
        onEnter.Raise();
    }
    /// Updates the current state before the transitions, so that a machine inside it can use up its triggers before
    /// this one checks them.
    void Update() override {
        if (currentState) currentState->Update();
        if (const Edges* const edges = currentTransitions) {
            // The loop goes on after a change of state, because all triggers of the old state must be reset.
            for (size_t i = 0; i < edges->size(); ++i) {
                const auto [target, condition] = (*edges)[i];
                if (!condition) continue;
                if (condition->IsFulfilled()) MoveTo(target);
                condition->UpdateCondition();
            }
        }
        onUpdate.Raise();
    }
    void Exit() override {
        if (currentState) currentState->Exit();
        onExit.Raise();
    }

    const std::string& id() const override { return name; }
    /// Id of the current state; "null" when there is none.
    std::string currStateID() const { return currentState ? currentState->id() : "null"; }
    Event<> onEnter, onUpdate, onExit;

private:
    using Edges = std::vector<std::pair<T, Ref<ITransitionCondition>>>;

    void MoveTo(const T& target) {
        if (currentState) currentState->Exit();
        Become(target);
        if (currentState) currentState->Enter();
        FollowEdges();
    }
    /// Does nothing to the current state when no state has that name.
    void Become(const T& id) {
        currentStateID = id;
        const auto found = states.find(id);
        if (found != states.end()) currentState = found->second;
    }
    /// If no transition leads out of the new state, those of the last state remain in force, so that the game cannot
    /// get stuck.
    void FollowEdges() {
        const auto edges = transitions.find(currentStateID);
        if (edges != transitions.end()) currentTransitions = &edges->second;
    }

    std::string name;
    std::map<T, Ref<IFSMState>> states;
    std::map<T, Edges> transitions;  // by the state that they leave, in the order in which they were added
    const Edges* currentTransitions = nullptr;
    T defaultStateID{}, currentStateID{};
    Ref<IFSMState> currentState;
};

}  // namespace SimpleFSM
