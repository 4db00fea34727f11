#pragma once
#include <deque>

#include "engine/Prelude.h"

namespace Module::General {

/// Something that a SceneUpdateService steps.
struct IUpdatable {
    virtual ~IUpdatable() = default;
    /// Only active ones are stepped.
    virtual bool IsActive() const = 0;
    virtual void SetActive(bool isActive) = 0;
    virtual void OnPhysicsTick() = 0;
    virtual void OnTick() = 0;
    virtual void OnLateTick() = 0;
};

/// Does not register itself: its owner calls AddUpdatableObject.
class UpdatableObject : public Component, public IUpdatable {
public:
    bool IsActive() const override { return isActive; }
    void SetActive(bool value) override { isActive = value; }
    void OnTick() override {}
    void OnPhysicsTick() override {}
    void OnLateTick() override {}

private:
    bool isActive = true;
};

struct ISceneUpdateService {
    virtual ~ISceneUpdateService() = default;
    virtual Event<>& OnPhysicsTickEvent() = 0;
    virtual Event<>& OnTickEvent() = 0;
    virtual Event<>& OnLateTickEvent() = 0;
    virtual void AddUpdatableObject(const Ref<IUpdatable>& value) = 0;
    virtual void RemoveUpdatableObject(const Ref<IUpdatable>& value) = 0;
};

/// Steps many things from one place, in the order in which they came. What is added or removed during a frame counts
/// from the end of its late step, so the list never changes while it is walked.
class SceneUpdateService final : public Component, public ISceneUpdateService {
public:
    /// Raised after all things of that step.
    Event<>& OnPhysicsTickEvent() override { return physicsTickEvent; }
    Event<>& OnTickEvent() override { return tickEvent; }
    Event<>& OnLateTickEvent() override { return lateTickEvent; }

    void AddUpdatableObject(const Ref<IUpdatable>& value) override;
    /// Also undoes an addition of this frame.
    void RemoveUpdatableObject(const Ref<IUpdatable>& value) override;

    void OnStep() override { StepAll(&IUpdatable::OnPhysicsTick, physicsTickEvent); }
    void OnFrame() override { StepAll(&IUpdatable::OnTick, tickEvent); }
    void OnLateFrame() override;

private:
    void StepAll(void (IUpdatable::*step)(), const Event<>& event);

    Event<> tickEvent, physicsTickEvent, lateTickEvent;
    std::vector<Ref<IUpdatable>> allUpdatableObjects;
    std::deque<Ref<IUpdatable>> queueToAddUpdate, queueToRemoveUpdate;
};

}  // namespace Module::General
