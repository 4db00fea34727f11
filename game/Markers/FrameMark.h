#pragma once
#include <utility>

#include "engine/Prelude.h"

/// Something that holds for a moment and is told anew in each frame. Whoever asks may come earlier in the frame than
/// whoever tells, so it still holds in the next one.
class FrameMark {
public:
    /// False when this frame has been told already.
    bool Tell() { return std::exchange(frame, Time::FrameCount()) != Time::FrameCount(); }
    /// Equal, not lower: that of an earlier game may be higher.
    bool Holds() const { return frame == Time::FrameCount() || frame == Time::FrameCount() - 1; }

private:
    int64_t frame = -1;
};
