#pragma once
// A countdown without a clock of its own: its owner calls Tick() with the frame time of the clock that it wants.

#include "engine/core/Callback.h"

namespace Module::General {

using engine::Event;

/// What listeners learn with each tick. Seconds; progress from 0 to 1.
struct TimerState {
    float timeLeft;
    float deltaTime;
    float progress;
    float duration;
};

/// What users of a timer can read and listen to.
class ITimer {
public:
    virtual ~ITimer() = default;

    Event<> OnStart, OnStop, OnPause, OnResume, OnEnd;
    Event<const TimerState&> OnTick;

    virtual bool IsRunning() const = 0;
    virtual float TimeLeft() const = 0;
    virtual float Progress() const = 0;
};

/// What the owner of a timer can do with it. Every operation raises its event, also when it changes nothing.
class ITimerInternal : public ITimer {
public:
    virtual void Tick(float deltaTime) = 0;
    virtual void Start() = 0;
    virtual void Restart() = 0;
    virtual void Stop() = 0;
    virtual void Pause() = 0;
    /// Runs again exactly when it ran before the pause.
    virtual void Resume() = 0;
    /// The full time again; whether it runs is not changed, and no event raised.
    virtual void Reset() = 0;
    /// Counts from the next start on.
    virtual void SetDuration(float duration) = 0;
    virtual void AddTime(float seconds) = 0;
    virtual void SubtractTime(float seconds) = 0;  // the next tick ends it, not this call
};

class Timer final : public ITimerInternal {
public:
    Timer() = default;
    /// A repeating one starts over by itself; what a tick has beyond the end is dropped.
    explicit Timer(float duration, bool repeat = false) : duration(duration), repeat(repeat) {}

    bool IsRunning() const override { return isRunning; }
    float TimeLeft() const override { return timeLeft; }
    float Progress() const override;
    bool IsCompleted() const;

    void Tick(float deltaTime) override;
    void Start() override;
    void Restart() override { Start(); }
    void Stop() override;
    void Pause() override;
    void Resume() override;
    void Reset() override { timeLeft = duration; }
    void SetDuration(float seconds) override { duration = seconds; }
    void AddTime(float seconds) override { timeLeft += seconds; }
    void SubtractTime(float seconds) override;

private:
    void RaiseTick(float deltaTime) { OnTick.Raise({timeLeft, deltaTime, Progress(), duration}); }

    float duration = 0;
    float timeLeft = 0;
    bool repeat = false;
    bool isRunning = false;
    bool lastIsRunning = false;  // what Resume brings back
};

}  // namespace Module::General
