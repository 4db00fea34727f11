#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/scene/Entity.h"

namespace engine {

/// Lets the player turn the thing that a preview shows, by dragging on the preview's element.
class TurnByDrag final : public Component, public IDrag {
public:
    void OnDrag(PointerEvent& event) override;

    // Set in the scene, or by the code that puts something into the preview.
    Ref<Entity> target;
    float degreesPerUnit = 0.5f;
    FIELDS(target, degreesPerUnit)
};

}  // namespace engine
