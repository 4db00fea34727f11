#pragma once
#include "game/SceneFlow/StateMachine.h"

namespace Quarlo::Core {

/// Loads scenes beside a first one, which stays. The last one is unloaded before the next is loaded. All functions are
/// routines.
class SceneController final : public RoutineOwner {
public:
    explicit SceneController(std::string neverUnloadScene)
        : m_LastScene(neverUnloadScene), m_NeverUnloadScene(std::move(neverUnloadScene)) {}

    /// Throws `std::invalid_argument` when the name is empty.
    Routine LoadScene(std::string scene);
    /// The same, but with a new, empty scene of that name.
    Routine LoadNewScene(std::string scene);
    Routine UnloadLastScene();

private:
    Routine LoadSceneAdditive(std::string scene);
    std::string m_LastScene, m_NeverUnloadScene;
};

/// Waits some seconds of game time, so it does not end while the game is paused.
class DelayState final : public AbstractState {
public:
    explicit DelayState(float delayInSeconds) : delay(delayInSeconds) { Name = "DelayState"; }
    Routine Execute() override;

private:
    float delay;
};

/// Pauses the game.
class PauseState final : public AbstractState {
public:
    explicit PauseState(Callback<> onPause) : onPause(std::move(onPause)) { Name = "PauseState"; }
    void Enter() override;
    Routine Execute() override;
    void Exit() override { Time::SetScale(1); }

private:
    Callback<> onPause;
};

/// Calls a function a frame later.
class State final : public AbstractState {
public:
    explicit State(Callback<> onExecute) : onExecute(std::move(onExecute)) {}
    Routine Execute() override;

private:
    Callback<> onExecute;
};

class LoadSceneState final : public AbstractState {
public:
    LoadSceneState(std::shared_ptr<SceneController> scenes, std::string scene, Callback<> onLoadCompleted = {});
    Routine Execute() override;

private:
    std::shared_ptr<SceneController> scenes;
    std::string scene;
    Callback<> onLoadCompleted;
};

class UnloadLastSceneState final : public AbstractState {
public:
    explicit UnloadLastSceneState(std::shared_ptr<SceneController> scenes) : scenes(std::move(scenes)) {}
    Routine Execute() override { return scenes->UnloadLastScene(); }

private:
    std::shared_ptr<SceneController> scenes;
};

}  // namespace Quarlo::Core
