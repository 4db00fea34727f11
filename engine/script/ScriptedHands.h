#pragma once
#include <string>
#include <string_view>

#include "engine/core/Math.h"
#include "engine/core/Object.h"

namespace engine {

class Entity;

/// Plays in a player's place: scripted runs and tests touch the game through this, by the same ways as fingers do.
/// Places are units of the interface from the screen's upper left corner, as in the pictures of the layout.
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
    /// "move" and "look", or a thumbstick's name; stays so until it is set again.
    static void Stick(std::string_view stick, Vec2 direction);

    /// True while a tap, drag or press has not ended.
    static bool AreBusy();
};

}  // namespace engine
