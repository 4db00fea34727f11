/*
 * Counts timeLeft down by the times passed to Tick() and raises events as the timer starts, ticks,
 * pauses and ends.
 */
#include "general/Timer.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace Module::General {

float Timer::Progress() const {
    if (duration == 0) return timeLeft > 0 ? 0.0f : 1.0f;  // a timer without a duration is complete at once
    // With 0.5 of 2 seconds left this gives 0.75. The clamp keeps it at 0 when AddTime() has
    // lifted timeLeft above the duration.
    return 1 - std::clamp(timeLeft / duration, 0.0f, 1.0f);
}

bool Timer::IsCompleted() const { return std::abs(timeLeft) < 8 * std::numeric_limits<float>::min(); }

void Timer::Tick(float deltaTime) {
    if (!isRunning) return;
    timeLeft -= deltaTime;
    if (timeLeft <= 0) {
        timeLeft = 0;
        // Cleared before OnEnd, so that a listener's Start() isn't undone afterwards and a later
        // Resume() leaves the timer stopped.
        isRunning = lastIsRunning = false;
        OnEnd.Raise();
        if (repeat) Start();
    }
    RaiseTick(deltaTime);
}

void Timer::Start() {
    isRunning = lastIsRunning = true;
    timeLeft = duration;
    OnStart.Raise();
    RaiseTick(0);
}

void Timer::Stop() {
    isRunning = lastIsRunning = false;
    timeLeft = duration;
    OnStop.Raise();
}

void Timer::Pause() {
    isRunning = false;
    OnPause.Raise();
}

void Timer::Resume() {
    isRunning = lastIsRunning;
    OnResume.Raise();
}

void Timer::SubtractTime(float seconds) { timeLeft = std::max(timeLeft - seconds, 0.0f); }

}  // namespace Module::General
