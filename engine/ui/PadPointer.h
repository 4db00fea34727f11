#pragma once
#include "engine/core/Math.h"

namespace engine {

/// The sticks and the lowest button of a game pad. They walk, look and act; while a window lies over the view they move
/// the pointer and press what it points at, so that whatever a mouse reaches is reached without one.
class PadPointer {
public:
    /// How far a stick is pushed, y upwards.
    Vec2 walk{0}, look{0};

    /// Once a frame, after what the pad did has been heard.
    void Move();
    /// True when that press of the lowest button, or its release, was the pointer's: not where there is nothing to
    /// press.
    bool TakesPress(bool isDown);

private:
    Vec2 toldWalk{0}, toldLook{0};  // what the game heard last
    Vec2 place{0};                  // exact: the mouse knows only whole points
    bool isWanted = false;          // also without a window, for the buttons at the screen's edge
    bool isPointing = false;        // a stick has moved it since the last window came
    int windows = 0;                // that had come by then
    bool isDown = false;
};

}  // namespace engine
