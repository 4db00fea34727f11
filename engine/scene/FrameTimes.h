#pragma once
#include <string>

#include "engine/core/Reflect.h"

namespace engine {

/// What a frame does, in this order.
enum class FramePhase { Outside, Scenes, Physics, Callbacks, Routines, Tweens, Animators, Late, Drawing, Ending };
DESCRIBE_ENUM(FramePhase, Outside, Scenes, Physics, Callbacks, Routines, Tweens, Animators, Late, Drawing, Ending)

/// How long that takes, in milliseconds. The machine's own time: the only one here that does not move with the frames,
/// so nothing of the game may depend on it.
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
    /// Everything since the last call was this.
    static void Spent(FramePhase phase);
    static void End();
};

}  // namespace engine
