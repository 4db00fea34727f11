#pragma once
#include <algorithm>
#include <cmath>

namespace engine {

/// The few curves that the toolkit itself moves by; `t` runs from 0 to 1.
inline float EaseOut(float t) { return 1 - (1 - t) * (1 - t) * (1 - t); }
inline float EaseIn(float t) { return t * t; }
/// Reaches 1 after going `over` beyond it (0.06: six hundredths).
inline float Overshoot(float t, float over) {
    t = std::clamp(t, 0.0f, 1.0f);
    return 1 - std::exp(-5.5f * t) * std::cos(t * 4.712389f) * (1 - t) +
           over * std::sin(t * 3.1415927f) * std::sin(t * 3.1415927f) * 0.6f;
}

}  // namespace engine
