#pragma once
#include <string>

#include "engine/core/Reflect.h"

namespace engine {

/// The parts of a frame, in the order in which they run.
enum class FramePhase { Outside, Scenes, Physics, Callbacks, Routines, Tweens, Animators, Late, Drawing, Ending };
DESCRIBE_ENUM(FramePhase, Outside, Scenes, Physics, Callbacks, Routines, Tweens, Animators, Late, Drawing, Ending)

/// How long each part of a frame takes, in milliseconds. This is measured on the machine's own clock and differs from
/// run to run, so nothing in the game may depend on it.
struct FrameTimes {
    static double Last(FramePhase phase);
    static double Last();
    /// Over about the last second.
    static double Average(FramePhase phase);
    static double Average();
    static double Longest();
    /// "2.31 ms a frame, at most 14.02: Physics 0.40, Drawing 1.50"; what hardly counts is left out.
    static std::string Line();

    // ---- for the frame loop ----
    static void Begin();
    /// Counts the time since the last call (or Begin()) as time of this phase.
    static void Spent(FramePhase phase);
    static void End();
};

}  // namespace engine
