#pragma once

#include "general/Timer.h"
#include "services/ad-break/AdBreakSettings.h"

namespace Corvale::AdBreak {

using Module::General::ITimer;
using Module::General::Timer;

/// A warning timer, and the countdown that starts when it has run out.
class Timers {
public:
    /// Readers watch; only the package steers.
    ITimer& WarningTimer() { return warningTimer; }
    ITimer& CountdownTimer() { return countdownTimer; }
    const TimersConfig& Config() const { return config; }

    void Initialize();
    /// New times, both full again. What runs goes on running.
    void UseConfig(const TimersConfig& newConfig);
    /// Without a config these do nothing: the pair stays idle.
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
