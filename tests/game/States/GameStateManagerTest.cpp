#include <gtest/gtest.h>

#include "game/States/GameLoader.h"
#include "game/States/GameStateManager.h"
#include "tests/game/GameWorld.h"

namespace {

// Loading -> Game <-> Menu, with an inner graph "Park" of two states that shares the menu's trigger.
const char* const GRAPH = R"({"entities": [
  {"name": "States", "components": [{"type": "GameStatesGraph"}], "children": [
    {"name": "Default", "components": [{"type": "DefaultState", "child": "Loading"}]},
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
    {"name": "ParkDefault", "components": [{"type": "DefaultState", "child": "Walk"}]},
    {"name": "Walk", "components": [{"type": "GameStateNode", "title": "Walk", "state": "asset:Walk"}]},
    {"name": "Race", "components": [{"type": "GameStateNode", "title": "Race", "state": "asset:Race"}]},
    {"name": "e6", "components": [{"type": "Transition", "node1": "Walk", "node2": "Race", "condition": "enter"}]}]},
  {"name": "loaded", "components": [{"type": "TransitionCondition"}]},
  {"name": "enter", "components": [{"type": "TransitionCondition"}]},
  {"name": "exit", "components": [{"type": "TransitionCondition"}]},
  {"name": "toPark", "components": [{"type": "TransitionCondition"}]},
  {"name": "Manager", "components": [{"type": "GameStateManager", "graph": "States"}]}]})";

struct StatesWorld : GameWorld {
    StatesWorld() : GameWorld((MakeStates(), GRAPH)), manager(Find<GameStateManager>("Manager")) { Initialize(*manager); }
    ~StatesWorld() { Assets::Forget(); }
    static void MakeStates() {
        Assets::Forget();
        for (const char* name : {"Loading", "Game", "Menu", "Walk", "Race"}) Assets::Make<GameState>(name)->stateName = name;
    }
    /// Fires the triggers in one frame; the mode after it.
    std::string After(std::initializer_list<const char*> triggers) {
        for (const char* name : triggers) Find<NodeGraph::TransitionCondition>(name)->SetState(true);
        Frames(1);
        return manager->currentState();
    }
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
    EXPECT_EQ(world.After({"enter", "toPark"}), "Park") << "both edges fire, the last one wins";
}

TEST(GameStates, AnInnerGraphUsesUpASharedTriggerFirst) {
    StatesWorld world;
    world.After({"loaded"});
    ASSERT_EQ(world.After({"toPark"}), "Park");
    EXPECT_EQ(world.After({"enter"}), "Park") << "it led from Walk to Race";
    EXPECT_EQ(world.After({"enter"}), "Park") << "Race has no edges, those of Walk stay open";
}

TEST(GameStates, TwoStatesOfOneNameAreAMistake) {
    SimpleFSM::FiniteStateMachine<std::string> machine("FSM1");
    machine.AddState("Game", nullptr);
    EXPECT_THROW(machine.AddState("Game", nullptr), std::logic_error);
}
