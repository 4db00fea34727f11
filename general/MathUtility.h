#pragma once
#include "engine/tween/Curve.h"

namespace Module::General {

/// The progress of a change that ends at `endTime` and takes `transitionTime`.
struct MathUtility {
    /// 0 before the change begins, 1 after its end.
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
