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

/// The part of a timer that everybody may use.
class ITimer {
public:
    virtual ~ITimer() = default;

    Event<> OnStart, OnStop, OnPause, OnResume, OnEnd;
    Event<const TimerState&> OnTick;

    virtual bool IsRunning() const = 0;
    virtual float TimeLeft() const = 0;
    virtual float Progress() const = 0;
};

/// The part of a timer that only its owner uses. Each operation raises its event, even when it changes nothing.
class ITimerInternal : public ITimer {
public:
    virtual void Tick(float deltaTime) = 0;
    virtual void Start() = 0;
    virtual void Restart() = 0;
    virtual void Stop() = 0;
    virtual void Pause() = 0;
    /// The timer goes on only if it was running before the pause.
    virtual void Resume() = 0;
    /// Sets the time left to the full duration. It neither starts nor stops the timer, and raises no event.
    virtual void Reset() = 0;
    /// The new duration is used from the next start on.
    virtual void SetDuration(float duration) = 0;
    virtual void AddTime(float seconds) = 0;
    virtual void SubtractTime(
        float seconds) = 0;  // when no time is left, the timer ends with the next tick, not in this call
};

class Timer final : public ITimerInternal {
public:
    Timer() = default;
    /// With `repeat` it starts again after its end. The part of a tick that goes beyond the end is not counted.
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
    bool lastIsRunning = false;  // the value of isRunning before the pause
};

}  // namespace Module::General
