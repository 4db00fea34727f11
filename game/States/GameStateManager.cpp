#include "game/States/GameStateManager.h"

#include <algorithm>

REGISTER(GameState)
REGISTER(NodeGraph::TransitionCondition)
REGISTER(NodeGraph::NodeBase)
REGISTER(NodeGraph::Transition)
REGISTER(GameStatesGraph)
REGISTER(DefaultState, NodeGraph::NodeBase)
REGISTER(GameStateNode, NodeGraph::NodeBase)
REGISTER(SubGraph, NodeGraph::NodeBase)
REGISTER(GameStateManager)

Routine GameStateManager::InitializeAsync() {
    InitializeInstance();
    ParseGraph();
    fsms.front()->Enter();
    isInitialized = true;
    co_return;
}

void GameStateManager::ParseGraph() {
    fsms.clear();
    fsms.push_back(std::make_unique<Machine>("FSM1"));
    std::vector<Ref<GameStatesGraph>> graphs{graph};  // one a machine; grows with every graph that is found inside
    for (size_t i = 0; i < graphs.size(); ++i) {
        if (!graphs[i]) continue;
        Machine& machine = *fsms[i];
        for (const Ref<GameStateNode>& node : graphs[i]->GetAllInChildren<GameStateNode>(true)) machine.AddState(node->title, node->state);
        for (const Ref<SubGraph>& node : graphs[i]->GetAllInChildren<SubGraph>(true)) {
            if (!node->subGraph || std::find(graphs.begin(), graphs.end(), node->subGraph) != graphs.end()) continue;
            graphs.push_back(node->subGraph);
            fsms.push_back(std::make_unique<Machine>(node->title));
            machine.AddState(node->title, fsms.back().get());
        }
        for (const Ref<NodeGraph::Transition>& edge : graphs[i]->GetAllInChildren<NodeGraph::Transition>(true))
            if (edge->node1 && edge->node2) machine.AddTransition(edge->node1->title, edge->node2->title, edge->condition);
        const Ref<DefaultState> start = graphs[i]->GetInChildren<DefaultState>(true);
        if (start && start->child) machine.SetDefaultState(start->child->title);
    }
}

void GameStateManager::OnFrame() {
    if (isInitialized) fsms.front()->Update();
}

void GameStateManager::OnDisabled() {
    if (isInitialized && !destroing()) fsms.front()->Exit();
}
