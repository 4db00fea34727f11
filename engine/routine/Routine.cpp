#include "engine/routine/Routine.h"

#include <vector>

#include "engine/core/Log.h"

namespace engine {

void Routine::Drop() {
    if (handle) handle.destroy();
    handle = nullptr;
}

bool Routine::Ended() const { return !handle || handle.done(); }
bool Routine::Step() { return !Ended() && GoOn(true); }

Routine::Awaiter Routine::operator co_await() && { return Awaiter(std::move(*this)); }

bool Routine::GoOn(bool byHand) {
    promise_type& root = handle.promise();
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
            root.innermost = parent;  // the nested routine has ended: its caller goes on in the same step
        } else if (!root.childStarted || byHand) {
            return true;
        }
    }
}

/// A routine that the scheduler steps. The scheduler and the handles share it.
struct RunningRoutine {
    Routine routine;
    Ref<const Object> owner;
    bool isOwned = false;
    bool isTask = false;
    bool isStepping = false;
    bool isOver = false;      // set inside its own step, it ends when that returns
    bool endOfFrame = false;  // waits for the end of the frame
    int64_t steppedIn = -1;   // the frame in which it last went on

    bool ShouldEnd() const { return isOver || (isOwned && !owner); }
};

namespace {

struct RoutineList {
    std::vector<std::shared_ptr<RunningRoutine>> all;  // in the order they were started
    bool hasGaps = false;                              // `all` has ended routines to remove
    // Indexed by the owner's slot. Ended routines are removed from a list only when it would have to grow.
    std::vector<RecycledList<std::weak_ptr<RunningRoutine>>> ofOwner;
};
RoutineList& Routines() {
    static auto* list = new RoutineList;
    return *list;
}

}  // namespace

/// Ends the routine and frees its coroutine. Inside its own step it is only marked; Step() then frees it.
void RoutineScheduler::End(RunningRoutine& running) {
    running.isOver = true;
    if (running.isStepping) return;
    Routines().hasGaps = true;
    const Routine dropped = std::move(running.routine);
}

/// Lets the routine go on if its wait is over.
void RoutineScheduler::Step(RunningRoutine& running, int64_t frame) {
    Routine::promise_type& promise = running.routine.handle.promise();
    running.isStepping = true;
    try {
        if (!promise.wait.over || promise.wait.over(promise.wait.self)) {
            running.steppedIn = frame;
            if (!running.routine.GoOn(false)) running.isOver = true;
        }
    } catch (...) {
        running.isOver = true;
        LogCurrentException(running.owner.Get(), "routine");
    }
    running.isStepping = false;
    if (running.isOver)
        End(running);
    else
        running.endOfFrame = promise.wait.endOfFrame;
}

RoutineHandle RoutineScheduler::Start(const Object* owner, Routine routine, Kind kind) {
    if (!routine) return {};
    const auto running = std::allocate_shared<RunningRoutine>(RecycledFor<RunningRoutine>());
    running->routine = std::move(routine);
    running->owner = owner;
    running->isOwned = owner != nullptr;
    running->isTask = kind == Kind::Task;
    RoutineList& list = Routines();
    list.all.push_back(running);
    if (owner) {
        if (list.ofOwner.size() <= owner->Id().slot) list.ofOwner.resize(owner->Id().slot + 1);
        auto& its = list.ofOwner[owner->Id().slot];
        if (its.size() == its.capacity()) std::erase_if(its, [](const auto& one) { return one.expired(); });
        its.push_back(running);
    }
    Step(*running, Time::FrameCount());
    return RoutineHandle(running);
}

void RoutineScheduler::StopAllOf(ObjectId owner, bool tasksToo) {
    RoutineList& list = Routines();
    if (list.ofOwner.size() <= owner.slot) return;
    std::erase_if(list.ofOwner[owner.slot], [](const auto& one) { return one.expired(); });
    if (list.ofOwner[owner.slot].empty()) return;
    const auto its = list.ofOwner[owner.slot];  // a copy, because a routine that ends may start others
    for (const auto& one : its) {
        const std::shared_ptr<RunningRoutine> running = one.lock();
        if (running && !running->isOver && running->owner.Id() == owner && (tasksToo || !running->isTask))
            End(*running);
    }
}

/// Each routine goes on at most once a frame. Those that were started in this frame go on in the next.
void RoutineScheduler::StepAll(bool endOfFrame) {
    const std::vector<std::shared_ptr<RunningRoutine>>& all = Routines().all;
    const int64_t frame = Time::FrameCount();
    const size_t count = all.size();
    for (size_t i = 0; i < count; ++i) {
        RunningRoutine& running = *all[i];
        if (running.endOfFrame != endOfFrame || running.isOver || (!endOfFrame && running.steppedIn == frame)) continue;
        if (running.ShouldEnd())
            End(running);
        else
            Step(running, frame);
    }
}

void RoutineScheduler::StepFrame() {
    StepAll(false);
    RoutineList& list = Routines();
    if (!std::exchange(list.hasGaps, false)) return;
    std::erase_if(list.all, [](const auto& running) { return running->isOver; });
}

void RoutineScheduler::StepEndOfFrame() { StepAll(true); }

void RoutineScheduler::Clear() {
    const auto all = std::move(Routines().all);
    Routines().all.clear();
    for (const auto& running : all) End(*running);
}

size_t RoutineScheduler::Count() { return Routines().all.size(); }

bool RoutineHandle::Running() const { return running && !running->ShouldEnd(); }
void RoutineHandle::Stop() {
    if (running && !running->isOver) RoutineScheduler::End(*running);
    running.reset();
}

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

}  // namespace engine
