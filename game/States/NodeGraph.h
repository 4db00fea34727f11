#pragma once
// Graphs that designers draw: nodes joined by edges, all components on or below the graph's entity. The operations keep
// both ends of an edge in step; they are for tools that draw.

#include "engine/Prelude.h"

namespace NodeGraph {

class NodeGraphBase;

/// Where a node is drawn.
struct NodeRect {
    float x = 0, y = 0, width = 160, height = 50;
    FIELDS(x, y, width, height)
};

class NodeBase : public Component {
public:
    static constexpr float NODE_DEFAULT_WIDTH = 160;

    /// Also the other way round, with an edge between the two. A known child changes nothing.
    virtual void AddChild(Ref<NodeBase> node);
    virtual void RemoveChild(Ref<NodeBase> node);
    void AddParent(Ref<NodeBase> node);
    void RemoveParent(Ref<NodeBase> node);
    // These leave the other side and the edges as they are.
    void RemoveNullChildren() { std::erase(children, nullptr); }
    void ClearChildren() { children.clear(); }
    void ClearParents() { parents.clear(); }
    /// From left to right.
    void SortChildren();

    /// Children, their children and so on; the node itself only where a circle leads back to it.
    std::vector<Ref<NodeBase>> GetAllSuccessors() const;
    bool IsDescendantOf(const Ref<NodeBase>& node) const;
    virtual bool IsValid() const { return true; }
    /// Whether a graph may have several of this kind.
    virtual bool allowMultipleNodes() const { return true; }

    void SetRunning() { running = true; }
    void SetStopped() { running = false; }

    std::string title;  // the state's name in its graph
    NodeRect rect;
    Ref<NodeGraphBase> graph;                      // known from the start of the scene on
    std::vector<Ref<NodeBase>> parents, children;  // the scene writes edges; these follow from them
    bool breakpoint = false, selected = false;     // for tools
    bool running = false;                          // while it is the state of the game
    FIELDS(title, rect, breakpoint)
};

/// An edge.
class TransitionBase : public Component {
public:
    Ref<NodeBase> node1, node2;  // from, to
    Vec2 node1PointShift{0}, node2PointShift{0};
    std::vector<Vec2> drawPoints;
    FIELDS(node1, node2, node1PointShift, node2PointShift, drawPoints)
    void Check(ContentCheck& check) const override {
        check.Needs(node1, "node1");
        check.Needs(node2, "node2");
    }
};

class NodeGraphBase : public Component {
public:
    std::vector<Ref<NodeBase>> GetNodes() const { return GetAllInChildren<NodeBase>(true); }
    /// None when the class is no node.
    Ref<NodeBase> CreateNode(const ClassInfo& type);
    /// One edge a pair.
    void AddTransition(const Ref<NodeBase>& node1, const Ref<NodeBase>& node2);
    void RemoveTransition(const Ref<NodeBase>& node1, const Ref<NodeBase>& node2);
    /// The first from one to the other, or none.
    Ref<TransitionBase> GetTransition(const Ref<NodeBase>& node1, const Ref<NodeBase>& node2) const;
    std::vector<Vec2> GetTransitionDrawPoints(const Ref<NodeBase>& node1, const Ref<NodeBase>& node2) const;
    void NodeSelected(Ref<NodeBase> node) { selectedEditorNode = node; }
    void TransitionSelected(const Ref<NodeBase>& node1, const Ref<NodeBase>& node2) {
        selectedTransition = GetTransition(node1, node2);
    }

    /// Takes in the nodes and edges that the scene has. Whoever is created before the graph asks for it by itself.
    void ReadScene();
    void OnCreated() override { ReadScene(); }

    std::vector<Ref<TransitionBase>> transitions;  // in the scene's order
    bool hideNodes = false;                        // for tools
    Ref<NodeBase> selectedEditorNode;
    Ref<TransitionBase> selectedTransition;

protected:
    virtual Ref<TransitionBase> CreateTransition() { return GetEntity().Add<TransitionBase>(); }
};

}  // namespace NodeGraph
