#pragma once
// Ranges that designers set, such as the time until a pet moves on.

#include "engine/core/Random.h"
#include "engine/core/Reflect.h"

namespace Module::General::Utils {

struct SerializableRange {
    float Min = 0, Max = 0;
    float RandomValue() const { return engine::Random::Range(Min, Max); }
    bool IsContains(float value) const { return Min <= value && value <= Max; }
    FIELDS(Min, Max)
};

struct SerializableRangeInt {
    int Min = 0, Max = 0;
    /// A value from `Min` up to, but without, `Max`.
    int RandomValue() const { return engine::Random::Range(Min, Max); }
    int RandomValueInclusive() const { return engine::Random::Range(Min, Max + 1); }
    bool IsContains(int value) const { return Min <= value && value <= Max; }
    FIELDS(Min, Max)
};

}  // namespace Module::General::Utils
