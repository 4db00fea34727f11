#pragma once
#include "engine/core/Math.h"

namespace engine {

/// The sticks and the lowest button of a game pad. Usually they walk, look and act. While a window covers the view they
/// move a pointer and press what lies under it, so that a pad can reach everything that a mouse can.
class PadPointer {
public:
    /// How far a stick is pushed, y upwards.
    Vec2 walk{0}, look{0};

    /// To be called once a frame, after all events of the pad were handled.
    void Move();
    /// Offers the pointer a press or release of the lowest button. True when the pointer has used it, false when there
    /// is nothing to press under it.
    bool TakesPress(bool isDown);

private:
    Vec2 toldWalk{0}, toldLook{0};  // the stick positions that the game was last told
    Vec2 place{0};                  // exact: the mouse knows only whole points
    bool isWanted = false;  // the player has called the pointer without a window, for the buttons at the screen's edge
    bool isPointing = false;  // a stick has moved it since the last window came
    int windows = 0;          // WindowMotion::Arrivals() when last looked at
    bool isDown = false;
};

}  // namespace engine
