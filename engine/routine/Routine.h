#pragma once
// Game code waits in straight lines:
//
//   Routine Bell::Ring() {
//       AWAIT(Seconds(2));
//       AWAIT(Until([this] { return door->IsOpen(); }));
//       AWAIT(Swing());                  // another routine
//   }
//   StartRoutine(Ring());                // on a component: runs to its first wait at once
//
// A coroutine is a named function and takes its parameters by value; a lambda's captures may be gone
// after the first wait. Write AWAIT and not co_await, because GCC 12 has a bug that destroys some temporaries
// of a co_await statement twice. To get a value: AWAIT_VALUE(auto answer, question);

#include <coroutine>
#include <exception>
#include <memory>
#include <optional>
#include <type_traits>
#include <utility>

#include "engine/core/Callback.h"
#include "engine/core/Clock.h"
#include "engine/core/Object.h"
#include "engine/core/Recycled.h"

namespace engine {

#define AWAIT(...)                     \
    do {                               \
        auto awaited_ = (__VA_ARGS__); \
        co_await std::move(awaited_);  \
    } while (0)
#define AWAIT_VALUE(target, ...)                            \
    auto REGISTER_JOIN(awaited_, __LINE__) = (__VA_ARGS__); \
    target = co_await std::move(REGISTER_JOIN(awaited_, __LINE__))

/// Base of plain classes whose methods are routines. Classes derived from Object do not need it.
struct RoutineOwner {};

class [[nodiscard]] Routine {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    Routine() = default;
    Routine(Routine&& other) noexcept : handle(std::exchange(other.handle, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept {
        if (this != &other) Drop(), handle = std::exchange(other.handle, nullptr);
        return *this;
    }
    ~Routine() { Drop(); }

    /// Runs to the next wait without the scheduler; false when the routine has ended (or there is none). The next call
    /// goes on at once, whatever the routine waits for. A nested routine begins only with the next call.
    bool Step();
    bool Ended() const;
    explicit operator bool() const { return bool(handle); }

    struct Awaiter;
    Awaiter operator co_await() &&;

private:
    friend class RoutineScheduler;
    explicit Routine(Handle handle) : handle(handle) {}
    void Drop();
    bool GoOn(bool byHand);  // does not ask whether the wait is over
    Handle handle = nullptr;
};

/// What a running routine waits for.
struct RoutineWait {
    bool (*over)(void*) = nullptr;  // null: the next frame
    void* self = nullptr;
    bool endOfFrame = false;
};

struct Routine::promise_type : Recycled {
    promise_type* root = this;  // the outermost routine, which keeps the state of the whole chain
    Handle innermost;           // only used in the root, like the next two
    RoutineWait wait;
    bool childStarted = false;
    Handle parent = nullptr;
    std::exception_ptr fault;

    Routine get_return_object() {
        innermost = Handle::from_promise(*this);
        return Routine(innermost);
    }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { fault = std::current_exception(); }
};

struct Routine::Awaiter {
    Routine child;
    explicit Awaiter(Routine child) : child(std::move(child)) {}
    bool await_ready() const { return !child.handle; }
    void await_suspend(Handle parent) {
        promise_type& promise = child.handle.promise();
        promise.root = parent.promise().root;
        promise.parent = parent;
        promise.root->innermost = child.handle;
        promise.root->childStarted = true;
    }
    void await_resume() {
        if (child.handle && child.handle.promise().fault) std::rethrow_exception(child.handle.promise().fault);
    }
};

/// Base of the waits below: W has `bool Over()`.
template <class W> struct WaitFor {
    bool await_ready() const { return false; }
    void await_suspend(Routine::Handle routine) {
        const auto isOver = [](void* self) { return static_cast<W*>(self)->Over(); };
        routine.promise().root->wait = {isOver, static_cast<W*>(this), false};
    }
    void await_resume() const {}
};

struct NextFrame {
    bool await_ready() const { return false; }
    void await_suspend(Routine::Handle) const {}  // without another wait, a routine goes on in the next frame
    void await_resume() const {}
};
/// Goes on at the end of this frame, after everything is drawn.
struct EndOfFrame {
    bool await_ready() const { return false; }
    void await_suspend(Routine::Handle routine) { routine.promise().root->wait = {nullptr, nullptr, true}; }
    void await_resume() const {}
};
/// Waits in scaled time, so it stands still while the game is paused.
struct Seconds : WaitFor<Seconds> {
    explicit Seconds(double seconds) : until(Time::Now() + seconds) {}
    bool Over() const { return Time::Now() >= until - 1e-6; }
    double until;
};
/// Waits in real time, also while the game is paused.
struct RealSeconds : WaitFor<RealSeconds> {
    explicit RealSeconds(double seconds) : until(Time::RealNow() + seconds) {}
    bool Over() const { return Time::RealNow() >= until - 1e-6; }
    double until;
};
/// Waits until the function returns true. It is called once a frame, for the first time in the next frame.
template <class F> struct Until : WaitFor<Until<F>> {
    static_assert(std::is_trivially_destructible_v<F>, "capture references, pointers and numbers only");
    explicit Until(F condition) : condition(condition) {}
    bool Over() { return condition(); }
    F condition;
};

struct RunningRoutine;

/// A running routine or task: with it, others stop it, wait for it, or find out whether it has ended.
class RoutineHandle {
public:
    RoutineHandle() = default;
    explicit RoutineHandle(std::shared_ptr<RunningRoutine> running) : running(std::move(running)) {}
    bool Running() const;
    /// Ends the routine and destroys its locals at once. A routine that stops itself goes on to its next wait first.
    void Stop();

    struct Awaiter : WaitFor<Awaiter> {
        std::shared_ptr<RunningRoutine> running;
        explicit Awaiter(std::shared_ptr<RunningRoutine> running) : running(std::move(running)) {}
        bool await_ready() const { return Over(); }
        bool Over() const { return !RoutineHandle(running).Running(); }
    };
    Awaiter operator co_await() const { return Awaiter(running); }

private:
    std::shared_ptr<RunningRoutine> running;
};

/// A value that arrives later. It is set once, and any number of routines may wait for it. When it is already set,
/// the routine goes on without waiting.
template <class T = bool> class Completion {
public:
    void Set(T value) const {
        if (!state->value) state->value = std::move(value);
    }
    bool Done() const { return state->value.has_value(); }
    const T& Value() const { return state->value.value(); }

    struct Awaiter : WaitFor<Awaiter> {
        std::shared_ptr<std::optional<T>> value;
        explicit Awaiter(std::shared_ptr<std::optional<T>> value) : value(std::move(value)) {}
        bool await_ready() const { return Over(); }
        bool Over() const { return value->has_value(); }
        T await_resume() const { return value->value(); }  // throws when Routine::Step() went on too early
    };
    Awaiter operator co_await() const { return Awaiter(std::shared_ptr<std::optional<T>>(state, &state->value)); }

private:
    struct State {
        std::optional<T> value;
    };
    std::shared_ptr<State> state = std::make_shared<State>();
};

/// Steps all running routines and tasks once a frame, in the order in which they were started.
class RoutineScheduler {
public:
    enum class Kind {
        Routine,  // ends when its component is switched off with its entity
        Task,     // ends only with its owner's destruction; may have no owner
    };
    /// Runs to the first wait inside this call, and goes on in the next frame at the earliest.
    static RoutineHandle Start(const Object* owner, Routine routine, Kind kind);
    static void StopAllOf(ObjectId owner, bool tasksToo);
    static void StepFrame();
    static void StepEndOfFrame();
    static void Clear();
    static size_t Count();

private:
    friend class RoutineHandle;
    static void Step(RunningRoutine& running, int64_t frame);
    static void StepAll(bool endOfFrame);
    static void End(RunningRoutine& running);
};

/// Starts a task. It goes on while its owner is switched off, and ends when its owner is destroyed. Without an owner it
/// runs to its end.
inline RoutineHandle StartTask(const Object* owner, Routine routine) {
    return RoutineScheduler::Start(owner, std::move(routine), RoutineScheduler::Kind::Task);
}

/// Makes the call after `seconds`, unless it is stopped or the owner is destroyed before.
RoutineHandle CallLater(const Object* owner, double seconds, Callback<> call);
RoutineHandle CallLaterReal(const Object* owner, double seconds, Callback<> call);

namespace detail {
template <class T> constexpr bool IsRoutineOwner() {
    if constexpr (requires { sizeof(T); })  // a lambda's closure is not complete here: refused
        return std::is_base_of_v<Object, T> || std::is_base_of_v<RoutineOwner, T>;
    else
        return false;
}
template <class First, class... Rest> constexpr bool RoutineArgsOk() {
    return (!std::is_reference_v<First> || IsRoutineOwner<std::remove_cvref_t<First>>()) &&
           (!std::is_reference_v<Rest> && ...);
}
}  // namespace detail

}  // namespace engine

template <class... Args> struct std::coroutine_traits<engine::Routine, Args...> {
    static_assert(sizeof...(Args) == 0 || engine::detail::RoutineArgsOk<Args...>(),
                  "a routine takes its parameters by value, and is no lambda");
    using promise_type = engine::Routine::promise_type;
};
template <> struct std::coroutine_traits<engine::Routine> { using promise_type = engine::Routine::promise_type; };
