#pragma once
#include "engine/Prelude.h"

namespace Game::Scripts::Bootstrap {

/// Sends a scene that was opened on its own back to where the game begins. Does nothing in the running game.
class GameRunner final : public Component {
public:
    void OnCreated() override;

    std::string launchSceneName;
    int launchSceneNumber = 0;  // in the build list; counts without a name
    FIELDS(launchSceneName, launchSceneNumber)
};

}  // namespace Game::Scripts::Bootstrap
