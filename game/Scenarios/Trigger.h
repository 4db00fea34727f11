#pragma once
#include "engine/Prelude.h"

namespace Purrwick::Scenarios {

enum class TriggersType { And, Or };
DESCRIBE_ENUM(TriggersType, And, Or)

/// Tells a step whether something has happened, or holds.
class Trigger : public Asset {
public:
    virtual bool IsTriggered() = 0;
    // A step that waits begins, goes on in each frame (real seconds), and ends.
    virtual void Init() {}
    virtual void Release() {}
    virtual void Process(float /*deltaTime*/) {}

    /// Never for an empty list. With `And` all are asked, also behind a no.
    static bool IsTriggered(const std::vector<Ref<Trigger>>& list, TriggersType type);
};

/// Compares what it measures with `value`.
class MeasuringTrigger : public Trigger {
public:
    bool IsTriggered() final { return Measure() == value; }
    bool value = false;
    FIELDS(value)

protected:
    virtual bool Measure() = 0;
};

}  // namespace Purrwick::Scenarios

using Purrwick::Scenarios::Trigger;
