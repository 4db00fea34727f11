#pragma once
#include "engine/Prelude.h"

namespace Quarlo::Core {

/// What a level of the game is made of.
class AbstractLevelData : public Asset {};

/// A level that is one scene.
class SceneRef final : public AbstractLevelData {
public:
    std::string m_ScenePath;  // in content
    FIELDS(m_ScenePath)
};

}  // namespace Quarlo::Core
