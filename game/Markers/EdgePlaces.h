#pragma once
#include "engine/Prelude.h"

/// The places at the left and right edge of the screen where signs wait while their things are out of the picture: two
/// at each, where the HUD leaves room. All in units; `side` is -1 for the left edge and 1 for the right.
struct EdgePlaces {
    /// The sign of a wish, of a thing such as a new friend's box, or the white paw.
    enum class Who { Wish, Thing, Paw };

    /// One for the first that asks in a frame, the paw before all others. Only a thing's sign waits beside another.
    /// Further ones get a place outside the picture: a row of them looks like buttons.
    /// `inwards`: from the edge.
    static Vec2 Take(Vec2 screen, float side, float inwards, Who who);
    /// In this frame no sign waits where it would lie over that paw.
    static void KeepClearOf(Vec2 paw, Vec2 screen);
    /// Whether a sign of that width would lie over one that waits, or where the next one will.
    static bool IsTaken(Vec2 screen, Vec2 middle, float width);

    static constexpr float TO_MIDDLE = 86;  // from the edge to the middle of a bubble that waits there
};
