#include "game/SceneFlow/SceneStates.h"

#include <stdexcept>

namespace Quarlo::Core {

// ---- scenes ----

Routine SceneController::LoadScene(std::string scene) {
    if (scene.empty()) throw std::invalid_argument("scene is invalid!");
    AWAIT(UnloadLastScene());
    AWAIT(LoadSceneAdditive(scene));
}

Routine SceneController::LoadNewScene(std::string scene) {
    if (scene.empty()) throw std::invalid_argument("scene is invalid!");
    AWAIT(UnloadLastScene());
    Scenes::LoadText(R"({"entities": []})", scene);
    m_LastScene = scene;
}

Routine SceneController::LoadSceneAdditive(std::string scene) {
    const SceneLoadRef load = Scenes::Load(scene, false);
    while (!load->Done()) AWAIT(NextFrame());
    if (load->Succeeded()) m_LastScene = scene;
}

Routine SceneController::UnloadLastScene() {
    if (m_LastScene == m_NeverUnloadScene || !Scenes::IsLoaded(m_LastScene)) co_return;
    const SceneLoadRef unload = Scenes::Unload(m_LastScene);
    while (!unload->Done()) AWAIT(NextFrame());
    m_LastScene = m_NeverUnloadScene;
}

// ---- states ----

Routine DelayState::Execute() {
    const double began = Time::Now();
    while (double(delay) > Time::Now() - began) AWAIT(NextFrame());
}

void PauseState::Enter() {
    Time::SetScale(0);
    onPause();
}

Routine PauseState::Execute() { AWAIT(NextFrame()); }

Routine State::Execute() {
    AWAIT(NextFrame());
    onExecute();
}

LoadSceneState::LoadSceneState(std::shared_ptr<SceneController> scenes, std::string scene, Callback<> onLoadCompleted)
    : scenes(std::move(scenes)), scene(std::move(scene)), onLoadCompleted(std::move(onLoadCompleted)) {
    Name = "LoadSceneState: " + this->scene;
}

Routine LoadSceneState::Execute() {
    AWAIT(scenes->LoadScene(scene));
    onLoadCompleted();
}

}  // namespace Quarlo::Core
