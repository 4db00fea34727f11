#pragma once
#include "engine/Prelude.h"
#include "engine/input/PointerEvent.h"
#include "engine/ui/Element.h"
#include "engine/ui/Image.h"

namespace Probeway::DevPanel {

/// Lies under the whole panel in its colour: so it covers the game's buttons like any window, and fingers, mouse and
/// scripts reach the controls.
class PanelTouch final : public Component, public IPointerDown, public IPointerUp, public IDrag, public IPointerScroll {
public:
    void OnCreated() override;
    void OnDisabled() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnPointerScroll(PointerEvent& event) override;
    /// The panel leaves that share of the screen's height free below.
    void SetLowerEdge(float share);

    /// What has happened since the panel was drawn last. Places in pixels from the upper left corner.
    struct Finger {
        Vec2 place{-1};
        bool isDown = false;
        bool wasPressed = false;  // a tap may begin and end between two frames
        Vec2 scroll{0};
    };
    static Finger finger;
};

}  // namespace Probeway::DevPanel
