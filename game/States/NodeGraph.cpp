#include "game/States/NodeGraph.h"

#include <algorithm>

namespace NodeGraph {

REGISTER(NodeGraph::NodeBase)
REGISTER(NodeGraph::TransitionBase)
REGISTER(NodeGraph::NodeGraphBase)

using Nodes = std::vector<Ref<NodeBase>>;

// ---- nodes ----

void NodeBase::AddChild(Ref<NodeBase> node) {
    if (!node || Contains(children, node)) return;
    children.push_back(node);
    node->AddParent(this);
    if (graph) graph->AddTransition(this, node);
}

void NodeBase::AddParent(Ref<NodeBase> node) {
    if (!node || Contains(parents, node)) return;
    parents.push_back(node);
    node->AddChild(this);
    if (graph) graph->AddTransition(node, this);
}

void NodeBase::RemoveChild(Ref<NodeBase> node) {
    if (!std::erase(children, node)) return;
    if (node) node->RemoveParent(this);
    if (graph) graph->RemoveTransition(this, node);
}

void NodeBase::RemoveParent(Ref<NodeBase> node) {
    if (!std::erase(parents, node)) return;
    if (node) node->RemoveChild(this);
    if (graph) graph->RemoveTransition(node, this);
}

void NodeBase::SortChildren() {
    std::stable_sort(children.begin(), children.end(),
                     [](const Ref<NodeBase>& a, const Ref<NodeBase>& b) { return a->rect.x < b->rect.x; });
}

Nodes NodeBase::GetAllSuccessors() const {
    Nodes found = children;
    for (size_t i = 0; i < found.size(); ++i) {
        const Nodes next = found[i] ? found[i]->children : Nodes();
        for (const Ref<NodeBase>& node : next) AddOnce(found, node);
    }
    return found;
}

bool NodeBase::IsDescendantOf(const Ref<NodeBase>& node) const {
    Nodes ancestors = parents;  // each node once, because graphs may have circles
    for (size_t i = 0; i < ancestors.size(); ++i) {
        if (ancestors[i] == node) return true;
        const Nodes further = ancestors[i] ? ancestors[i]->parents : Nodes();
        for (const Ref<NodeBase>& one : further) AddOnce(ancestors, one);
    }
    return false;
}

// ---- the graph ----

void NodeGraphBase::ReadScene() {
    for (const Ref<NodeBase>& node : GetNodes()) node->graph = this;
    transitions = GetAllInChildren<TransitionBase>(true);
    for (const Ref<TransitionBase>& edge : transitions)
        if (edge->node1 && edge->node2) edge->node1->AddChild(edge->node2);
}

Ref<NodeBase> NodeGraphBase::CreateNode(const ClassInfo& type) {
    if (!type.Is(ClassOf<NodeBase>())) {
        Log::Error(this, "'" + type.name + "' is no node");
        return nullptr;
    }
    const Ref<NodeBase> node = static_cast<NodeBase*>(GetEntity().Add(type).Get());
    node->graph = this;
    return node;
}

void NodeGraphBase::AddTransition(const Ref<NodeBase>& node1, const Ref<NodeBase>& node2) {
    if (GetTransition(node1, node2)) return;
    const Ref<TransitionBase> edge = CreateTransition();
    edge->node1 = node1;
    edge->node2 = node2;
    edge->drawPoints = {{node1->rect.x + node1->rect.width * 0.5f, node2->rect.y + node2->rect.height * 0.5f}};
    transitions.push_back(edge);
}

void NodeGraphBase::RemoveTransition(const Ref<NodeBase>& node1, const Ref<NodeBase>& node2) {
    std::erase_if(transitions, [&](const Ref<TransitionBase>& edge) {
        if (edge && (!(edge->node1 == node1) || !(edge->node2 == node2))) return false;
        Destroy(edge);
        return true;
    });
}

Ref<TransitionBase> NodeGraphBase::GetTransition(const Ref<NodeBase>& node1, const Ref<NodeBase>& node2) const {
    for (const Ref<TransitionBase>& edge : transitions)
        if (edge && edge->node1 == node1 && edge->node2 == node2) return edge;
    return nullptr;
}

std::vector<Vec2> NodeGraphBase::GetTransitionDrawPoints(const Ref<NodeBase>& node1, const Ref<NodeBase>& node2) const {
    const Ref<TransitionBase> edge = GetTransition(node1, node2);
    return edge ? edge->drawPoints : std::vector<Vec2>();
}

}  // namespace NodeGraph
