#pragma once
#include <vector>

#include "engine/core/Math.h"

namespace engine {

/// One thing that a finger or the mouse did. Positions are as in PointerEvent.
struct PointerHappening {
    enum Kind { Down, Move, Up, Scroll } kind = Move;
    int pointer = 0;  // 0: mouse or first finger
    Vec2 position{0};
    Vec2 scroll{0};
};

struct PointerQueue {
    /// Seconds between the clicks of a hasty double click, at most. The second one never uses what the first one has
    /// brought to its place.
    static constexpr float DOUBLE_CLICK = 0.6f;

    static void Add(const PointerHappening& happening);
    /// Everything since the last call, in order. The list is valid until the next call.
    static const std::vector<PointerHappening>& Take();
    /// Makes Input report the position and state of this happening. A long frame can bring several taps: a window that
    /// the first one opens must not see the position of the last.
    static void Begin(const PointerHappening& happening);
};

}  // namespace engine
