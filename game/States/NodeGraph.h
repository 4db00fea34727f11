#pragma once
// Graphs of nodes and edges. All are components on the graph's entity or below it. The functions that change a graph
// are for tools in which designers draw; they keep both ends of an edge consistent.

#include "engine/Prelude.h"

namespace NodeGraph {

class NodeGraphBase;

/// Where a tool draws a node.
struct NodeRect {
    float x = 0, y = 0, width = 160, height = 50;
    FIELDS(x, y, width, height)
};

class NodeBase : public Component {
public:
    static constexpr float NODE_DEFAULT_WIDTH = 160;

    /// Adds a child, this node as its parent, and an edge between them. Does nothing if it is a child already.
    virtual void AddChild(Ref<NodeBase> node);
    virtual void RemoveChild(Ref<NodeBase> node);
    void AddParent(Ref<NodeBase> node);
    void RemoveParent(Ref<NodeBase> node);
    // These do not change the other nodes or the edges.
    void RemoveNullChildren() { std::erase(children, nullptr); }
    void ClearChildren() { children.clear(); }
    void ClearParents() { parents.clear(); }
    /// Sorts the children from left to right.
    void SortChildren();

    /// Children, their children and so on. Contains the node itself only if a circle leads back to it.
    std::vector<Ref<NodeBase>> GetAllSuccessors() const;
    bool IsDescendantOf(const Ref<NodeBase>& node) const;
    virtual bool IsValid() const { return true; }
    /// Whether a graph may have several nodes of this class.
    virtual bool allowMultipleNodes() const { return true; }

    void SetRunning() { running = true; }
    void SetStopped() { running = false; }

    std::string title;  // the state's name in its graph
    NodeRect rect;
    Ref<NodeGraphBase> graph;                      // known from the start of the scene on
    std::vector<Ref<NodeBase>> parents, children;  // made from the edges in the scene
    bool breakpoint = false, selected = false;     // for tools
    bool running = false;                          // true while this is the present mode of the game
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
    /// Null when the class is no node.
    Ref<NodeBase> CreateNode(const ClassInfo& type);
    /// Does nothing if there is an edge between the two already.
    void AddTransition(const Ref<NodeBase>& node1, const Ref<NodeBase>& node2);
    void RemoveTransition(const Ref<NodeBase>& node1, const Ref<NodeBase>& node2);
    /// The first edge from one to the other, or null.
    Ref<TransitionBase> GetTransition(const Ref<NodeBase>& node1, const Ref<NodeBase>& node2) const;
    std::vector<Vec2> GetTransitionDrawPoints(const Ref<NodeBase>& node1, const Ref<NodeBase>& node2) const;
    void NodeSelected(Ref<NodeBase> node) { selectedEditorNode = node; }
    void TransitionSelected(const Ref<NodeBase>& node1, const Ref<NodeBase>& node2) {
        selectedTransition = GetTransition(node1, node2);
    }

    /// Reads the nodes and edges of the scene. `OnCreated` does that; code that runs before it must call this function
    /// itself.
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
