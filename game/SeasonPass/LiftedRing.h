#pragma once
#include "game/Economy/ProgressionUI.h"

/// Lets a window borrow the level ring of the HUD to celebrate a new level. The ring turns golden, flies to the window
/// and grows, and later flies back. It also moves while the game is paused.
class LiftedRing {
public:
    /// `layer` is on top of everything, `place` is where the ring stands in the window.
    void Lift(Ref<ProgressionUI> ring, Ref<Entity> layer, Ref<Entity> place);
    /// Shows the new level's number, with a bounce.
    void ShowLevel() const;
    /// Puts the ring back to its place in the HUD, with its old size and anchors.
    void PutBack();
    /// Ends the golden look, and lets the player tap the ring again.
    void Release();

private:
    Ref<ProgressionUI> ring;
    Ref<Entity> home;
    int sibling = 0;
    Vec2 anchorMin{0}, anchorMax{0}, position{0}, size{0};
    bool isLifted = false;
};
