#pragma once
#include <string>
#include <string_view>

#include "engine/core/Math.h"
#include "engine/core/Object.h"

namespace engine {

class Entity;

/// Simulates a player's taps, drags and key presses for scripts and tests. They go through the same code as real ones.
/// Positions are in units of the interface from the screen's upper left corner.
struct ScriptedHands {
    /// Finger down, and up again in the next frame.
    static void Tap(Vec2 place);
    /// Over `seconds` of real time; the release comes in the last frame.
    static void Drag(Vec2 from, Vec2 to, float seconds);
    /// Taps the middle of an element of the interface, by name ("btnGetAd") or path ("GuitarMenu/btnGetAd").
    /// False, with the reason, when it cannot be seen, is covered or takes no clicks.
    static bool Click(std::string_view nameOrPath, std::string* whyNot = nullptr);
    /// Into the text field that has the focus.
    static void Type(std::string_view text);

    static void Hold(std::string_view button);
    static void Release(std::string_view button);
    /// Down now and up in the next frame.
    static void Press(std::string_view button);
    /// Pushes "move", "look" or a thumbstick by its name. It stays pushed until this is called again.
    static void Stick(std::string_view stick, Vec2 direction);

    /// True while a tap, drag or press has not ended.
    static bool AreBusy();
};

}  // namespace engine
