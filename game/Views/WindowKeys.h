#pragma once
#include "game/Views/View.h"

/// Lets the player operate windows with keys or a game pad, without a pointer. Call both functions once a frame.
struct WindowKeys {
    /// When a key for leaving is pressed, closes the window in front. Without a window, the key "Back" opens the
    /// settings.
    static void GoBack();
    /// When the key "Answer" is pressed, presses the green button of the window, if that is the only answer there and
    /// costs nothing. A window that can only be closed is closed.
    static void Answer(const Entity& window);
};
