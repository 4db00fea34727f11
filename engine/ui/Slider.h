#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/scene/SceneEvent.h"
#include "engine/ui/Graphic.h"

namespace engine {

/// A bar with a knob that the player drags along it.
class Slider final : public Graphic, public IPointerDown, public IDrag {
public:
    /// Raised after every change.
    SceneEvent<float> onChanged;
    void Set(float newValue, bool isSilent = false);

    void Paint(Painter& painter, Area area) override;
    void OnPointerDown(PointerEvent& event) override { Follow(event); }
    void OnDrag(PointerEvent& event) override { Follow(event); }

    // Set in the scene.
    float value = 0, least = 0, most = 1;
    bool interactable = true;
    Color color{0.424f, 0.753f, 0.404f, 1};
    FIELDS(value, least, most, interactable, color, onChanged)

    static constexpr float KNOB_RADIUS = 18;  // units; the knob's middle stays this far from the ends of the bar

private:
    void Follow(const PointerEvent& event);
};

}  // namespace engine
