#pragma once
#include "engine/core/Math.h"

/// What a hole in the screen or a bar at its edge leaves of it.
struct SafeAreaUtility {
    struct Rect {
        float x = 0, y = 0, width = 0, height = 0;  // pixels, y upwards
        bool operator==(const Rect&) const = default;
    };
    static constexpr float NotchScreenProportion = 0.054187194f, HomeButtonNotchScreenProportion = 0.056f;

    /// As the system says.
    static Rect GetSafeArea();
    // As it would be on such a screen. "Top" is where it is held upright; lying down that is the left side.
    static Rect ApplyCutoutIPhoneX(Rect screen);  // both ends, and a bar below when it lies
    static Rect ApplyCutoutTop(Rect screen);
    static Rect ApplyCutoutBottom(Rect screen);
    static Rect ApplyCutoutDouble(Rect screen);

private:
    /// Shares of the longer side, at its two ends.
    static Rect CutEnds(Rect screen, float top, float bottom);
};
