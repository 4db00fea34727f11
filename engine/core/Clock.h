#pragma once
// All clocks of the game. They change only from frame to frame, never within one, so that a run can be repeated
// exactly. When the game runs in a window, the length of each frame is that of real time.

#include <cstdint>
#include <string>

#include "engine/core/DateTime.h"

namespace engine {

struct Time {
    /// Seconds since the last frame; 0 while the time scale is 0. In a physics step: the step's length.
    static float Delta();
    /// Seconds since the last frame, whatever the time scale is.
    static float RealDelta();
    /// Scaled seconds since the start.
    static double Now();
    /// Real seconds since the start, time in the background included.
    static double RealNow();
    static int64_t FrameCount();

    static float Scale();
    static void SetScale(float scale);

    static constexpr float STEP = 0.02f;  // seconds of one physics step

    /// Whether the machine's clock moves the game's, as when somebody plays. Runs without that can be repeated exactly,
    /// however busy the machine is. So there the result of work on another thread is awaited in the next frame.
    static bool FollowsMachine();
    static void FollowMachine(bool on);

    /// What the frame loop calls: moves all clocks.
    static void Advance(float realSeconds);
    /// Time passes without frames: the application is in the background.
    static void PassInBackground(double realSeconds);
    static void EnterStep(bool inStep);
    /// Back to the start of everything (tests).
    static void Reset();
};

/// Date and time of the machine, or whatever a test or script set; moves with the frames.
struct Calendar {
    static DateTime Now();  // local
    static DateTime UtcNow();
    static void Set(DateTime utc);
    static void SetUtcOffset(TimeSpan offset);
    static void Shift(TimeSpan span);
};

}  // namespace engine
