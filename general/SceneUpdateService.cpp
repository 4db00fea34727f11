/*
 * Steps the listed objects once per call and then raises the event of that step. Adding and
 * removing only fill two queues, which OnLateFrame() empties after the last step. So a new object
 * gets its first step in the next frame, and a removed one is still stepped until this frame ends.
 */
#include "general/SceneUpdateService.h"

namespace Module::General {

REGISTER(Module::General::SceneUpdateService)

void SceneUpdateService::AddUpdatableObject(const Ref<IUpdatable>& value) {
    if (value && !Contains(allUpdatableObjects, value) && !Contains(queueToAddUpdate, value))
        queueToAddUpdate.push_back(value);
}

void SceneUpdateService::RemoveUpdatableObject(const Ref<IUpdatable>& value) {
    const bool isKnown = Contains(allUpdatableObjects, value) || Contains(queueToAddUpdate, value);
    if (value && isKnown && !Contains(queueToRemoveUpdate, value)) queueToRemoveUpdate.push_back(value);
}

void SceneUpdateService::StepAll(void (IUpdatable::*step)(), const Event<>& event) {
    for (const Ref<IUpdatable>& one : allUpdatableObjects)
        if (IUpdatable* object = one.Get(); object && object->IsActive())
            Guarded(ObjectOf(object), "step", [&] { (object->*step)(); });
    event.Raise();
}

void SceneUpdateService::OnLateFrame() {
    StepAll(&IUpdatable::OnLateTick, lateTickEvent);
    // An object that was added and removed in the same frame is not in the list yet, so it is
    // taken out of the waiting queue before that is copied below.
    for (const Ref<IUpdatable>& removed : queueToRemoveUpdate)
        if (!std::erase(allUpdatableObjects, removed)) std::erase(queueToAddUpdate, removed);
    queueToRemoveUpdate.clear();
    std::erase(allUpdatableObjects, nullptr);
    for (const Ref<IUpdatable>& added : queueToAddUpdate)
        if (added) allUpdatableObjects.push_back(added);
    queueToAddUpdate.clear();
}

}  // namespace Module::General
