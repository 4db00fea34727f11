#pragma once
#include <deque>

#include "engine/Prelude.h"

namespace Module::General {

/// Something that a SceneUpdateService steps.
struct IUpdatable {
    virtual ~IUpdatable() = default;
    /// Only active objects are updated.
    virtual bool IsActive() const = 0;
    virtual void SetActive(bool isActive) = 0;
    virtual void OnPhysicsTick() = 0;
    virtual void OnTick() = 0;
    virtual void OnLateTick() = 0;
};

/// It does not add itself to the service: its owner must call AddUpdatableObject().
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

/// Updates many objects, in the order in which they were added. Objects that are added or removed during a frame are
/// put into or taken off the list only at the frame's end, so that the list never changes during a loop over it.
class SceneUpdateService final : public Component, public ISceneUpdateService {
public:
    /// Each event is raised after all objects have done that step.
    Event<>& OnPhysicsTickEvent() override { return physicsTickEvent; }
    Event<>& OnTickEvent() override { return tickEvent; }
    Event<>& OnLateTickEvent() override { return lateTickEvent; }

    void AddUpdatableObject(const Ref<IUpdatable>& value) override;
    /// Also works for an object that was added in this frame.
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
