#include "engine/routine/Routine.h"

#include <mutex>
#include <vector>

#include "engine/core/Log.h"

namespace engine {

void Routine::Drop() {
    if (handle) handle.destroy();
    handle = nullptr;
}

bool Routine::Ended() const { return !handle || handle.done(); }
bool Routine::Step() { return StepWaiting(true); }

Routine::Awaiter Routine::operator co_await() && { return Awaiter(std::move(*this)); }

bool Routine::StepWaiting(bool byHand) {
    if (Ended()) return false;
    promise_type& root = handle.promise();
    if (!byHand && root.wait.over && !root.wait.over(root.wait.self)) return true;
    root.wait = {};
    for (;;) {
        const Handle current = root.innermost;
        root.childStarted = false;
        current.resume();
        if (current.done()) {
            const Handle parent = current.promise().parent;
            if (!parent) {
                if (root.fault) std::rethrow_exception(std::exchange(root.fault, nullptr));
                return false;
            }
            root.innermost = parent;  // goes on at once
        } else if (!root.childStarted || byHand) {
            return true;
        }
    }
}

namespace {

struct RunningRoutine {
    Routine routine;
    ObjectId owner;
    bool owned = false;
    bool task = false;
    bool stepping = false;
    bool endOfFrame = false;
    std::shared_ptr<RoutineHandle::State> state;

    bool Over() const { return !state->running || state->stop || (owned && !IsAlive(owner)); }
};

// Entries keep their address, because a step may start further routines.
std::vector<std::unique_ptr<RunningRoutine>>& AllRoutines() {
    static auto* all = new std::vector<std::unique_ptr<RunningRoutine>>;
    return *all;
}

}  // namespace

/// Steps one; frees its frame as soon as it is over, but never inside its own step.
static void StepRoutine(RunningRoutine& entry, bool (Routine::*step)(bool), bool byHand) {
    entry.stepping = true;
    try {
        if (!(entry.routine.*step)(byHand)) entry.state->running = false;
    } catch (...) {
        entry.state->running = false;
        LogCurrentException(nullptr, "routine");
    }
    entry.stepping = false;
    if (entry.Over()) {
        entry.state->running = false;
        const Routine finished = std::move(entry.routine);
    }
}

RoutineHandle RoutineScheduler::Start(const Object* owner, Routine routine, Kind kind) {
    if (!routine) return {};
    auto& all = AllRoutines();
    all.push_back(std::make_unique<RunningRoutine>());
    RunningRoutine& entry = *all.back();
    entry.routine = std::move(routine);
    entry.owned = owner != nullptr;
    entry.owner = owner ? owner->Id() : ObjectId();
    entry.task = kind == Kind::Task;
    entry.state = std::make_shared<RoutineHandle::State>();
    const std::shared_ptr<RoutineHandle::State> state = entry.state;
    StepRoutine(entry, &Routine::StepWaiting, false);
    if (entry.routine) entry.endOfFrame = entry.routine.handle.promise().wait.endOfFrame;
    return RoutineHandle(state);
}

void RoutineScheduler::StopAllOf(ObjectId owner, bool tasksToo) {
    auto& all = AllRoutines();
    for (size_t i = 0; i < all.size(); ++i) {
        RunningRoutine& entry = *all[i];
        if (!entry.owned || entry.owner != owner || (entry.task && !tasksToo) || entry.state->stop) continue;
        entry.state->stop = true;
        if (!entry.stepping) {
            entry.state->running = false;
            const Routine dropped = std::move(entry.routine);
        }
    }
}

static void StepRoutines(bool endOfFrame, bool (Routine::*step)(bool)) {
    auto& all = AllRoutines();
    const size_t count = all.size();  // what starts meanwhile has had its first step
    for (size_t i = 0; i < count; ++i) {
        RunningRoutine& entry = *all[i];
        if (entry.stepping) continue;
        if (entry.Over()) {
            entry.state->running = false;
            const Routine dropped = std::move(entry.routine);
        } else if (entry.endOfFrame == endOfFrame) {
            StepRoutine(entry, step, false);
        }
    }
}

void RoutineScheduler::StepFrame() {
    StepRoutines(false, &Routine::StepWaiting);
    auto& all = AllRoutines();
    std::erase_if(all, [](const auto& entry) { return !entry->stepping && !entry->state->running; });
    for (const auto& entry : all)
        if (entry->routine) entry->endOfFrame = entry->routine.handle.promise().wait.endOfFrame;
}

void RoutineScheduler::StepEndOfFrame() {
    StepRoutines(true, &Routine::StepWaiting);
    for (const auto& entry : AllRoutines())
        if (entry->routine) entry->endOfFrame = entry->routine.handle.promise().wait.endOfFrame;
}

void RoutineScheduler::Clear() {
    for (const auto& entry : AllRoutines()) entry->state->running = false;
    const auto dropped = std::move(AllRoutines());
    AllRoutines().clear();
}

size_t RoutineScheduler::Count() { return AllRoutines().size(); }

static Routine WaitThenCall(double seconds, Callback<> call) {
    co_await Seconds(seconds);
    call();
}
static Routine WaitRealThenCall(double seconds, Callback<> call) {
    co_await RealSeconds(seconds);
    call();
}
RoutineHandle CallLater(const Object* owner, double seconds, Callback<> call) {
    return StartTask(owner, WaitThenCall(seconds, std::move(call)));
}
RoutineHandle CallLaterReal(const Object* owner, double seconds, Callback<> call) {
    return StartTask(owner, WaitRealThenCall(seconds, std::move(call)));
}

namespace {
std::mutex postedLock;
std::vector<std::function<void()>> postedWork;
}  // namespace

void PostToMainThread(std::function<void()> work) {
    const std::lock_guard guard(postedLock);
    postedWork.push_back(std::move(work));
}

void RunPostedWork() {
    std::vector<std::function<void()>> due;
    {
        const std::lock_guard guard(postedLock);
        if (postedWork.empty()) return;
        due.swap(postedWork);
    }
    for (const auto& work : due) Guarded(nullptr, "answer from outside", work);
}

}  // namespace engine
