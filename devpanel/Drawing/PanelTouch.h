#pragma once
#include "engine/Prelude.h"
#include "engine/input/PointerEvent.h"
#include "engine/ui/Element.h"
#include "engine/ui/Image.h"

namespace Probeway::DevPanel {

/// An element of the game's interface behind the whole panel, which has the panel's colour. It covers the game's
/// buttons as any window does, and receives touches, mouse and scripted taps for the panel.
class PanelTouch final : public Component, public IPointerDown, public IPointerUp, public IDrag, public IPointerScroll {
public:
    void OnCreated() override;
    void OnDisabled() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnPointerScroll(PointerEvent& event) override;
    /// Sets the share of the screen's height below the panel that stays free.
    void SetLowerEdge(float share);

    /// The input since the panel was drawn last. Places are in pixels from the upper left corner.
    struct Finger {
        Vec2 place{-1};
        bool isDown = false;
        bool wasPressed = false;  // a tap may begin and end between two frames
        Vec2 scroll{0};
    };
    static Finger finger;
};

}  // namespace Probeway::DevPanel
