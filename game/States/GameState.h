#pragma once
#include "engine/Prelude.h"
#include "game/States/FiniteStateMachine.h"

/// A mode of the game, such as playing or being in a menu. Other classes can listen to its events.
class GameState final : public Asset, public SimpleFSM::IFSMState {
public:
    const std::string& id() const override { return stateName; }
    void Enter() override { onEnter.Raise(); }
    void Update() override { onUpdate.Raise(); }
    void Exit() override { onExit.Raise(); }

    std::string stateName;
    SceneEvent<> onEnter, onUpdate, onExit;
    FIELDS(stateName, onEnter, onUpdate, onExit)
};
