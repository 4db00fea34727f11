#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/scene/SceneEvent.h"

namespace engine {

/// Raises events for what pointers do on its element, so that code and scenes need no class of their own for that.
class PointerTrigger final : public Component,
                             public IPointerDown,
                             public IPointerUp,
                             public IPointerClick,
                             public IPointerEnter,
                             public IPointerExit {
public:
    SceneEvent<PointerEvent&> onDown, onUp, onClick, onEnter, onExit;
    FIELDS(onDown, onUp, onClick, onEnter, onExit)

    void OnPointerDown(PointerEvent& event) override { onDown.Raise(event); }
    void OnPointerUp(PointerEvent& event) override { onUp.Raise(event); }
    void OnPointerClick(PointerEvent& event) override { onClick.Raise(event); }
    void OnPointerEnter(PointerEvent& event) override { onEnter.Raise(event); }
    void OnPointerExit(PointerEvent& event) override { onExit.Raise(event); }
};

}  // namespace engine
