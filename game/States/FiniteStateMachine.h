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

/// What an edge waits for.
class ITransitionCondition {
public:
    virtual ~ITransitionCondition() = default;
    /// Called after every question, whatever the answer was: a trigger is used up.
    virtual void UpdateCondition() = 0;
    virtual bool IsFulfilled() const = 0;
};

/// A condition that knows its edge. T names the states.
template <class T> class TransitionCondition : public ITransitionCondition {
public:
    T fromState{}, toState{};
};

/// T names the states.
template <class T> class FiniteStateMachine final : public Object, public IFSMState {
public:
    explicit FiniteStateMachine(std::string name = "") : name(std::move(name)) {}

    /// Two states of one name are a mistake of whoever draws the graph.
    void AddState(const T& id, Ref<IFSMState> state, bool defaultState = false) {
        if (states.contains(id)) throw std::logic_error("State " + id + " already added to " + name);
        states[id] = state;
        if (defaultState) defaultStateID = id;
    }
    /// One edge a pair: a later condition replaces the first.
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
    /// The state itself first: an inner machine uses up its triggers before the outer one asks for them.
    void Update() override {
        if (currentState) currentState->Update();
        if (const Edges* const edges = currentTransitions) {
            // To the end, also after a change: every trigger of this state is used up together.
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
    /// The current state's own id; "null" when there is none.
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
    /// A name that no state bears leaves the old one in place.
    void Become(const T& id) {
        currentStateID = id;
        const auto found = states.find(id);
        if (found != states.end()) currentState = found->second;
    }
    /// Where no edge leads on, those of the state before stay open: the game never gets stuck.
    void FollowEdges() {
        const auto edges = transitions.find(currentStateID);
        if (edges != transitions.end()) currentTransitions = &edges->second;
    }

    std::string name;
    std::map<T, Ref<IFSMState>> states;
    std::map<T, Edges> transitions;  // by the state they leave, in the order added
    const Edges* currentTransitions = nullptr;
    T defaultStateID{}, currentStateID{};
    Ref<IFSMState> currentState;
};

}  // namespace SimpleFSM
