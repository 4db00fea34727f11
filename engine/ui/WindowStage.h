#pragma once
#include "engine/scene/Entity.h"

namespace engine {

/// For windows that show live models. The models stand on a stage far below the world, with a camera of its own. This
/// component switches the stage on and off together with the window.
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
