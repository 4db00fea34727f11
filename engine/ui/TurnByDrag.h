#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/scene/Entity.h"

namespace engine {

/// Turns what a preview shows, as if a finger on its element pushed its front side along.
class TurnByDrag final : public Component, public IDrag {
public:
    void OnDrag(PointerEvent& event) override;

    // Set in the scene, or by the code that puts something into the preview.
    Ref<Entity> target;
    float degreesPerUnit = 0.5f;
    FIELDS(target, degreesPerUnit)
};

}  // namespace engine
