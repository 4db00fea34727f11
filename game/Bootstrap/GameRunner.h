#pragma once
#include "engine/Prelude.h"

namespace Game::Scripts::Bootstrap {

/// For developers who open a single scene: loads the game's first scene instead. Does nothing in the running game.
class GameRunner final : public Component {
public:
    void OnCreated() override;

    std::string launchSceneName;
    int launchSceneNumber = 0;  // number in the list of scenes; used when there is no name
    FIELDS(launchSceneName, launchSceneNumber)
};

}  // namespace Game::Scripts::Bootstrap
