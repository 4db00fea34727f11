#pragma once
// The game's modes as a scene draws them: nodes, and edges that wait for a trigger.

#include "game/States/GameState.h"
#include "game/States/NodeGraph.h"

namespace NodeGraph {

/// A one-shot trigger: it is used up when an edge has looked at it. Several edges may share one.
class TransitionCondition final : public Component, public SimpleFSM::ITransitionCondition {
public:
    void SetState(bool newState) { state = newState; }
    METHODS(SetState)
    bool IsFulfilled() const override { return state; }
    void UpdateCondition() override { state = false; }

private:
    bool state = false;
};

/// An edge between two modes.
class Transition final : public TransitionBase {
public:
    Ref<TransitionCondition> condition;  // the one out of a default state needs none
    FIELDS(condition)
    void Check(ContentCheck& check) const override;
};

}  // namespace NodeGraph

class GameStatesGraph final : public NodeGraph::NodeGraphBase {
protected:
    Ref<NodeGraph::TransitionBase> CreateTransition() override { return GetEntity().Add<NodeGraph::Transition>(); }
};

/// The one node to which it leads is where the graph begins.
class DefaultState final : public NodeGraph::NodeBase {
public:
    /// In place of the node before.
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

/// A whole graph that is one state of this one.
class SubGraph final : public NodeGraph::NodeBase {
public:
    Ref<GameStatesGraph> subGraph;
    FIELDS(subGraph)
    void Check(ContentCheck& check) const override { check.Needs(subGraph, "subGraph"); }
};
