#include <gtest/gtest.h>

#include "game/States/GameLoader.h"
#include "game/States/GameStateManager.h"
#include "tests/game/GameWorld.h"

namespace {

// Loading -> Game <-> Menu, with an inner graph "Park" of two states that shares the menu's trigger.
const char* const GRAPH = R"({"entities": [
  {"name": "States", "components": [{"type": "GameStatesGraph"}], "children": [
    {"name": "Default", "components": [{"type": "DefaultState"}]},
    {"name": "e0", "components": [{"type": "Transition", "node1": "Default", "node2": "Loading"}]},
    {"name": "Loading", "components": [{"type": "GameStateNode", "title": "Loading", "state": "asset:Loading"}]},
    {"name": "Game", "components": [{"type": "GameStateNode", "title": "Game", "state": "asset:Game"}]},
    {"name": "Menu", "components": [{"type": "GameStateNode", "title": "Menu", "state": "asset:Menu"}]},
    {"name": "Park", "components": [{"type": "SubGraph", "title": "Park", "subGraph": "ParkStates"}]},
    {"name": "e1", "components": [{"type": "Transition", "node1": "Loading", "node2": "Game", "condition": "loaded"}]},
    {"name": "e2", "components": [{"type": "Transition", "node1": "Game", "node2": "Menu", "condition": "enter"}]},
    {"name": "e3", "components": [{"type": "Transition", "node1": "Game", "node2": "Park", "condition": "toPark"}]},
    {"name": "e4", "components": [{"type": "Transition", "node1": "Menu", "node2": "Game", "condition": "exit"}]},
    {"name": "e5", "components": [{"type": "Transition", "node1": "Park", "node2": "Game", "condition": "enter"}]}]},
  {"name": "ParkStates", "components": [{"type": "GameStatesGraph"}], "children": [
    {"name": "ParkDefault", "components": [{"type": "DefaultState"}]},
    {"name": "e00", "components": [{"type": "Transition", "node1": "ParkDefault", "node2": "Walk"}]},
    {"name": "Walk", "components": [{"type": "GameStateNode", "title": "Walk", "state": "asset:Walk"}]},
    {"name": "Race", "components": [{"type": "GameStateNode", "title": "Race", "state": "asset:Race"}]},
    {"name": "e6", "components": [{"type": "Transition", "node1": "Walk", "node2": "Race", "condition": "enter"}]}]},
  {"name": "loaded", "components": [{"type": "TransitionCondition"}]},
  {"name": "enter", "components": [{"type": "TransitionCondition"}]},
  {"name": "exit", "components": [{"type": "TransitionCondition"}]},
  {"name": "toPark", "components": [{"type": "TransitionCondition"}]},
  {"name": "Manager", "components": [{"type": "GameStateManager", "graph": "States"}]}]})";

struct StatesWorld : GameWorld {
    StatesWorld() : GameWorld((MakeStates(), GRAPH)), manager(Find<GameStateManager>("Manager")) {
        Initialize(*manager);
    }
    ~StatesWorld() { Assets::Forget(); }
    static void MakeStates() {
        Assets::Forget();
        for (const char* name : {"Loading", "Game", "Menu", "Walk", "Race"})
            Assets::Make<GameState>(name)->stateName = name;
    }
    /// Fires the triggers in one frame and returns the mode after it.
    std::string After(std::initializer_list<const char*> triggers) {
        for (const char* name : triggers) Find<NodeGraph::TransitionCondition>(name)->SetState(true);
        Frames(1);
        return manager->currentState();
    }
    bool IsRunning(const char* node) const { return Find<NodeGraph::NodeBase>(node)->running; }
    Ref<GameStateManager> manager;
};

}  // namespace

TEST(GameStates, TriggersLeadFromModeToModeAndAreUsedUp) {
    StatesWorld world;
    EXPECT_EQ(world.manager->currentState(), "Loading");
    EXPECT_EQ(world.After({"enter"}), "Loading") << "no edge of Loading waits for that";
    EXPECT_EQ(world.After({"loaded"}), "Game");
    EXPECT_EQ(world.After({}), "Menu") << "the early trigger was kept";
    EXPECT_EQ(world.After({}), "Menu");
    EXPECT_EQ(world.After({"exit"}), "Game");
    world.After({"enter", "toPark"});
    EXPECT_TRUE(world.IsRunning("Park")) << "both edges fire, the last one wins";
    EXPECT_FALSE(world.IsRunning("Menu"));
}

TEST(GameStates, AnInnerGraphUsesUpASharedTriggerFirst) {
    StatesWorld world;
    world.After({"loaded"});
    world.After({"toPark"});
    ASSERT_TRUE(world.IsRunning("Park") && world.IsRunning("Walk"));
    for (const char* why : {"it led from Walk to Race", "Race has no edges, those of Walk stay open"}) {
        world.After({"enter"});
        EXPECT_TRUE(world.IsRunning("Park") && world.IsRunning("Race")) << why;
    }
}

TEST(GameStates, TwoStatesOfOneNameAreAMistake) {
    SimpleFSM::FiniteStateMachine<std::string> machine("FSM1");
    machine.AddState("Game", nullptr);
    EXPECT_THROW(machine.AddState("Game", nullptr), std::logic_error);
}

TEST(NodeGraph, BothEndsOfAnEdgeStayInStep) {
    StatesWorld world;
    const auto node = [&](const char* name) { return world.Find<NodeGraph::NodeBase>(name); };
    const Ref<GameStatesGraph> graph = world.manager->graph;
    EXPECT_EQ(node("Game")->parents, (std::vector{node("Loading"), node("Menu"), node("Park")}))
        << "from the scene's edges";
    EXPECT_EQ(node("Loading")->GetAllSuccessors(), (std::vector{node("Game"), node("Menu"), node("Park")}));
    EXPECT_TRUE(node("Menu")->IsDescendantOf(node("Loading")));
    EXPECT_FALSE(node("Loading")->IsDescendantOf(node("Menu")))
        << "and the search ends, although the graph goes in circles";

    const size_t edges = graph->transitions.size();
    node("Loading")->AddChild(node("Game"));
    EXPECT_EQ(graph->transitions.size(), edges) << "it was one already";
    node("Loading")->AddChild(node("Menu"));
    EXPECT_TRUE(graph->GetTransition(node("Loading"), node("Menu")));
    node("Menu")->RemoveParent(node("Loading"));
    EXPECT_FALSE(graph->GetTransition(node("Loading"), node("Menu")));
    EXPECT_EQ(node("Loading")->children, std::vector{node("Game")});

    node("Default")->AddChild(node("Menu"));
    EXPECT_EQ(node("Default")->children, std::vector{node("Menu")}) << "a graph begins at one place";
    EXPECT_FALSE(graph->GetTransition(node("Default"), node("Loading")));
    EXPECT_EQ(graph->transitions.size(), edges);
}
