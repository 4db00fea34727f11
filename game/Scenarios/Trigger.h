#pragma once
#include "engine/Prelude.h"

namespace Purrwick::Scenarios {

enum class TriggersType { And, Or };
DESCRIBE_ENUM(TriggersType, And, Or)

/// A condition for a step: something has happened or is true now.
class Trigger : public Asset {
public:
    virtual bool IsTriggered() = 0;
    // Called when a step begins to wait for the trigger, in each frame (with real seconds), and when it stops waiting.
    // In this order: `Init`, `Process`, `Release`.
    virtual void Init() {}
    virtual void Release() {}
    virtual void Process(float /*deltaTime*/) {}

    /// False for an empty list. With `And` all triggers are asked, even after one has returned false.
    static bool IsTriggered(const std::vector<Ref<Trigger>>& list, TriggersType type);
};

/// Triggered when what it measures equals `value`.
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
