#pragma once
#include "engine/core/Math.h"

/// The part of the screen that a notch or a bar at the edge leaves free.
struct SafeAreaUtility {
    struct Rect {
        float x = 0, y = 0, width = 0, height = 0;  // pixels, y upwards
        bool operator==(const Rect&) const = default;
    };
    static constexpr float NotchScreenProportion = 0.054187194f, HomeButtonNotchScreenProportion = 0.056f;

    /// As the system says.
    static Rect GetSafeArea();
    // The free part on a screen with such a notch. "Top" is the upper end when the device is held upright; held
    // sideways that is the left.
    static Rect ApplyCutoutIPhoneX(Rect screen);  // cut at both ends, and a bar below when held sideways
    static Rect ApplyCutoutTop(Rect screen);
    static Rect ApplyCutoutBottom(Rect screen);
    static Rect ApplyCutoutDouble(Rect screen);

private:
    /// Shares of the longer side, at its two ends.
    static Rect CutEnds(Rect screen, float top, float bottom);
};
