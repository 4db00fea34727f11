#pragma once
// The game's modes as a scene draws them: nodes, and edges that wait for a trigger. All stand below one graph.

#include "game/States/GameState.h"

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

class NodeBase : public Component {
public:
    std::string title;  // the state's name in its graph
    FIELDS(title)
};

class Transition final : public Component {
public:
    Ref<NodeBase> node1, node2;  // from, to
    Ref<TransitionCondition> condition;
    FIELDS(node1, node2, condition)
    void Check(ContentCheck& check) const override {
        check.Needs(node1, "node1");
        check.Needs(node2, "node2");
        check.Needs(condition, "condition");
    }
};

}  // namespace NodeGraph

/// Everything below it belongs to the graph.
class GameStatesGraph final : public Component {};

/// Says where the graph begins.
class DefaultState final : public NodeGraph::NodeBase {
public:
    Ref<NodeGraph::NodeBase> child;
    FIELDS(child)
    void Check(ContentCheck& check) const override { check.Needs(child, "child"); }
};

class GameStateNode final : public NodeGraph::NodeBase {
public:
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
