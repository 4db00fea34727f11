#pragma once
// The components with which a scene describes the game's modes: nodes, and transitions that wait for a trigger.

#include "game/States/GameState.h"
#include "game/States/NodeGraph.h"

namespace NodeGraph {

/// A trigger that resets itself after a transition has checked it. Several transitions may share one.
class TransitionCondition final : public Component, public SimpleFSM::ITransitionCondition {
public:
    void SetState(bool newState) { state = newState; }
    METHODS(SetState)
    bool IsFulfilled() const override { return state; }
    void UpdateCondition() override { state = false; }

private:
    bool state = false;
};

/// A transition between two modes.
class Transition final : public TransitionBase {
public:
    Ref<TransitionCondition> condition;  // null only for the transition out of a `DefaultState`
    FIELDS(condition)
    void Check(ContentCheck& check) const override;
};

}  // namespace NodeGraph

class GameStatesGraph final : public NodeGraph::NodeGraphBase {
protected:
    Ref<NodeGraph::TransitionBase> CreateTransition() override { return GetEntity().Add<NodeGraph::Transition>(); }
};

/// Marks the beginning of the graph: the node to which this one leads is the first mode.
class DefaultState final : public NodeGraph::NodeBase {
public:
    /// Replaces the earlier child.
    void AddChild(Ref<NodeBase> node) override;
    bool allowMultipleNodes() const override { return false; }
};

class GameStateNode final : public NodeGraph::NodeBase {
public:
    bool IsValid() const override { return bool(state); }

    Ref<GameState> state;
    FIELDS(state)
    void Check(ContentCheck& check) const override { check.Needs(state, "state"); }
};

/// A node that contains a whole graph.
class SubGraph final : public NodeGraph::NodeBase {
public:
    Ref<GameStatesGraph> subGraph;
    FIELDS(subGraph)
    void Check(ContentCheck& check) const override { check.Needs(subGraph, "subGraph"); }
};
