#pragma once
#include "game/Views/View.h"

/// What keys and the buttons of a game pad press in windows, without a pointer. To be asked once a frame.
struct WindowKeys {
    /// Closes what is in front. In the house itself one of the keys opens the settings.
    static void GoBack();
    /// Presses the green button of that view, if it is the only answer there and costs nothing.
    static void Answer(const View& view);
};
