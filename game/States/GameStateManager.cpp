#include "game/States/GameStateManager.h"

REGISTER(GameState)
REGISTER(NodeGraph::TransitionCondition)
REGISTER(NodeGraph::Transition, NodeGraph::TransitionBase)
REGISTER(GameStatesGraph, NodeGraph::NodeGraphBase)
REGISTER(DefaultState, NodeGraph::NodeBase)
REGISTER(GameStateNode, NodeGraph::NodeBase)
REGISTER(SubGraph, NodeGraph::NodeBase)
REGISTER(GameStateManager)

void NodeGraph::Transition::Check(ContentCheck& check) const {
    TransitionBase::Check(check);
    if (!dynamic_cast<const DefaultState*>(node1.Get())) check.Needs(condition, "condition");
}

void DefaultState::AddChild(Ref<NodeBase> node) {
    if (!children.empty() && children.front() == node) return;
    for (const Ref<NodeBase>& old : std::vector<Ref<NodeBase>>(children)) RemoveChild(old);
    NodeBase::AddChild(node);
}

Routine GameStateManager::InitializeAsync() {
    InitializeInstance();
    ParseGraph();
    fsms.front()->Enter();
    isInitialized = true;
    co_return;
}

void GameStateManager::ParseGraph() {
    fsms.clear();
    deadEnds.clear();
    fsms.push_back(std::make_unique<Machine>("FSM1"));
    // One for each machine; graphs that are found inside others are appended.
    std::vector<Ref<GameStatesGraph>> graphs{graph};
    for (size_t i = 0; i < graphs.size(); ++i) {
        if (!graphs[i]) continue;
        graphs[i]->ReadScene();
        Machine& machine = *fsms[i];
        for (const Ref<NodeGraph::NodeBase>& node : graphs[i]->GetNodes()) {
            if (const SubGraph* inner = dynamic_cast<SubGraph*>(node.Get())) {
                if (!inner->subGraph || Contains(graphs, inner->subGraph)) continue;
                graphs.push_back(inner->subGraph);
                fsms.push_back(std::make_unique<Machine>());
                AddState(machine, node, fsms.back().get(), fsms.back()->onEnter, fsms.back()->onExit);
            } else if (dynamic_cast<DefaultState*>(node.Get())) {
                if (!node->children.empty()) machine.SetDefaultState(node->children.front()->title);
            } else if (const GameStateNode* mode = dynamic_cast<GameStateNode*>(node.Get())) {
                AddState(machine, node, mode->state, mode->state->onEnter, mode->state->onExit);
            } else {
                deadEnds.push_back(std::make_unique<FSMState>());
                machine.AddState(node->title, deadEnds.back().get());
            }
        }
        for (const Ref<NodeGraph::TransitionBase>& edge : graphs[i]->transitions)
            if (const auto* transition = dynamic_cast<NodeGraph::Transition*>(edge.Get());
                transition && edge->node1 && edge->node2)
                machine.AddTransition(edge->node1->title, edge->node2->title, transition->condition);
    }
}

void GameStateManager::AddState(Machine& machine, const Ref<NodeGraph::NodeBase>& node, Ref<SimpleFSM::IFSMState> state,
                                Event<>& onEnter, Event<>& onExit) {
    machine.AddState(node->title, state);
    onEnter.Add(node, &NodeGraph::NodeBase::SetRunning);
    onExit.Add(node, &NodeGraph::NodeBase::SetStopped);
}

void GameStateManager::OnFrame() {
    if (isInitialized) fsms.front()->Update();
}

void GameStateManager::OnDisabled() {
    if (isInitialized && !destroing()) fsms.front()->Exit();
}
