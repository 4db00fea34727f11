#include "game/Economy/ScheduleManager.h"

namespace Lumenfold::Schedule {

REGISTER(Lumenfold::Schedule::ScheduleManager)

ScheduleId ScheduleManager::Schedule(Ref<Object> source, float delay, Callback<> callback, bool useUnscaledTime) {
    const double now = useUnscaledTime ? Time::RealNow() : Time::Now();
    (useUnscaledTime ? unscaled : scaled).push_back({++lastId, source.Id(), now + delay, std::move(callback)});
    return lastId;
}

ScheduleId ScheduleManager::ScheduleNextFrame(Ref<Object> source, Callback<> callback) {
    return Schedule(source, 0, std::move(callback));
}
void ScheduleManager::ScheduleLate(Callback<> action) { lateActions.push_back(std::move(action)); }

void ScheduleManager::UnSchedule(ScheduleId id) {
    for (auto* list : {&scaled, &unscaled})
        for (SchedulerContainer& entry : *list)
            if (entry.id == id) entry.removed = true;
}

void ScheduleManager::UnSchedule(Ref<Object> source, const Callback<>& callback) {
    for (auto* list : {&scaled, &unscaled})
        for (SchedulerContainer& entry : *list)
            if (!entry.removed && entry.source == source.Id() && entry.callback == callback) {
                entry.removed = true;
                return;
            }
}

void ScheduleManager::UnScheduleAll(Ref<Object> source) {
    for (auto* list : {&scaled, &unscaled})
        for (SchedulerContainer& entry : *list)
            if (entry.source == source.Id()) entry.removed = true;
}

void ScheduleManager::RunDue(std::deque<SchedulerContainer>& list, double now) {
    // Calls that a callback schedules come after `count` and wait for the next frame. The list is a deque, which does
    // not move the running entry when it grows.
    const size_t count = list.size();
    for (size_t i = 0; i < count; ++i) {
        SchedulerContainer& entry = list[i];
        if (entry.removed || now < entry.due) continue;
        // Set before the call, so that an exception in the callback does not lead to a second one.
        entry.removed = true;
        Guarded(nullptr, "scheduled call", entry.callback);
    }
}

void ScheduleManager::OnFrame() {
    RunDue(scaled, Time::Now());
    RunDue(unscaled, Time::RealNow());
    for (auto* list : {&scaled, &unscaled})
        std::erase_if(*list, [](const SchedulerContainer& entry) { return entry.removed; });
}

void ScheduleManager::OnLateFrame() {
    if (lateActions.empty()) return;
    runningLate.swap(lateActions);  // late actions that these add run in the next frame
    for (const Callback<>& action : runningLate) Guarded(nullptr, "late call", action);
    runningLate.clear();
}

}  // namespace Lumenfold::Schedule
