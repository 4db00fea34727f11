#pragma once

#include "general/Timer.h"
#include "services/ad-break/AdBreakSettings.h"

namespace Corvale::AdBreak {

using Module::General::ITimer;
using Module::General::Timer;

/// A warning timer, and the countdown that starts when it has run out.
class Timers {
public:
    /// For reading and listening. Only this package may start and stop them.
    ITimer& WarningTimer() { return warningTimer; }
    ITimer& CountdownTimer() { return countdownTimer; }
    const TimersConfig& Config() const { return config; }

    void Initialize();
    /// Sets new times and resets both timers. A running timer keeps running.
    void UseConfig(const TimersConfig& newConfig);
    /// These do nothing before `UseConfig` was called.
    void Start();
    void StartCountdown();
    void Restart();
    void Reset() { warningTimer.Reset(), countdownTimer.Reset(); }
    void Tick(float deltaTime) { warningTimer.Tick(deltaTime), countdownTimer.Tick(deltaTime); }
    void Pause() { warningTimer.Pause(), countdownTimer.Pause(); }
    void Resume() { warningTimer.Resume(), countdownTimer.Resume(); }

private:
    Timer warningTimer, countdownTimer;
    TimersConfig config;
    bool hasConfig = false;
};

}  // namespace Corvale::AdBreak
