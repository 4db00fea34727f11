#pragma once
#include "game/Economy/ProgressionUI.h"

/// The level ring of the HUD, while a window borrows it to celebrate: it turns golden, flies to the window and grows,
/// and flies home again. On the clock that pauses do not stop.
class LiftedRing {
public:
    /// `layer` lies over everything, `place` is where the ring belongs in the window.
    void Lift(Ref<ProgressionUI> ring, Ref<Entity> layer, Ref<Entity> place);
    /// The new number, with a bounce.
    void ShowLevel() const;
    /// With everything that its place in the HUD says.
    void PutBack();
    /// Not golden any more, and it can be tapped again.
    void Release();

private:
    Ref<ProgressionUI> ring;
    Ref<Entity> home;
    int sibling = 0;
    Vec2 anchorMin{0}, anchorMax{0}, position{0}, size{0};
    bool isLifted = false;
};
