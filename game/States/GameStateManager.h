#pragma once
#include <memory>

#include "game/Bootstrap/AbstractSingleton.h"
#include "game/Bootstrap/IBootstrapService.h"
#include "game/States/GameStatesGraph.h"

/// Runs the graph of the game's modes and tells which one is on.
class GameStateManager final : public AbstractSingleton<GameStateManager>, public IBootstrapService {
public:
    /// "Game" while the player plays (StringConstants::GAME_STATE_GAME).
    std::string currentState() const { return fsms.empty() ? "null" : fsms.front()->currStateID(); }
    /// The application ends: whoever is switched off now leaves the others alone.
    static bool destroing() { return Application::Quitting(); }
    /// Whether a window may stop the game's time; each scene decides.
    bool pauseOnMenu = false;

    bool IsInitialized() const override { return isInitialized; }
    Routine InitializeAsync() override;
    void OnFrame() override;
    void OnDisabled() override;

    Ref<GameStatesGraph> graph;
    FIELDS(graph)

private:
    using Machine = SimpleFSM::FiniteStateMachine<std::string>;
    void ParseGraph();

    std::vector<std::unique_ptr<Machine>> fsms;  // the top one first
    bool isInitialized = false;
};
