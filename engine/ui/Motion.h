#pragma once
#include <algorithm>

namespace engine {

/// The easing curves that the widgets themselves use; `t` runs from 0 to 1.
inline float EaseOut(float t) { return 1 - (1 - t) * (1 - t) * (1 - t); }
inline float EaseIn(float t) { return t * t; }
/// Rises to 1 + `over`, then settles at 1.
inline float Overshoot(float t, float over) {
    const float back = std::clamp(t, 0.0f, 1.0f) - 1, swing = over > 0 ? 0.75f + 9.2f * over : 0;
    return 1 + (swing + 1) * back * back * back + swing * back * back;
}

}  // namespace engine
