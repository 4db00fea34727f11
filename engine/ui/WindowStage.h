#pragma once
#include "engine/scene/Entity.h"

namespace engine {

/// Stands on a window that shows live models: their stage, a place far below the world with a camera of its own, is on
/// only while the window is.
class WindowStage final : public Component {
public:
    void OnEnabled() override {
        if (stage) stage->SetActive(true);
    }
    void OnDisabled() override {
        if (stage) stage->SetActive(false);
    }

    // Set in the scene.
    Ref<Entity> stage;
    FIELDS(stage)
};

}  // namespace engine
