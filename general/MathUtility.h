#pragma once
#include "engine/tween/Curve.h"

namespace Module::General {

/// How far a change has come that ends at `endTime`.
struct MathUtility {
    /// 0 before it begins, 1 from its end on.
    static float GetTimeFactor(float endTime, float currentTime, float transitionTime) {
        if (transitionTime <= 0) return currentTime >= endTime ? 1.0f : 0.0f;
        return engine::Clamp01(1 - (endTime - currentTime) / transitionTime);
    }
    static float GetInterpolateTime(float endTime, float currentTime, float transitionTime,
                                    const engine::Curve& curve) {
        return curve.At(GetTimeFactor(endTime, currentTime, transitionTime));
    }
};

}  // namespace Module::General
