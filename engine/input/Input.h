#pragma once
#include <string>
#include <string_view>

#include "engine/core/Math.h"

namespace engine {

/// Who holds a button down. A button is down while at least one source holds it.
enum class InputSource { Code, Script, Keyboard, Mouse, Pad };

/// Named buttons ("Act", "Put", "Throw", "Jump", "Back" ...) and axes. The interface, touch, mouse, keyboard, game pad
/// and scripts all set the same ones. content/input/controls.json says which key does what. "Point" is the left button
/// of a mouse that is not captured.
struct Input {
    // ---- buttons ----
    static bool Held(std::string_view button);
    /// True for exactly one frame, in which all callers see it. A press before the frame callbacks counts in this
    /// frame, a later one in the next.
    static bool Pressed(std::string_view button);
    static bool Released(std::string_view button);
    static void Press(std::string_view button, InputSource source = InputSource::Code);
    /// Nothing happens when it is not down.
    static void Release(std::string_view button, InputSource source = InputSource::Code);
    /// Ends the press without a release, so that the button does not act; for a finger that slid off.
    static void Cancel(std::string_view button, InputSource source = InputSource::Code);

    // ---- axes and sticks ----
    /// -1 to 1: "Horizontal" and "Vertical" from keys and the game pad's left stick.
    static float Axis(std::string_view axis);
    static void SetAxis(std::string_view axis, float value, InputSource source = InputSource::Code);
    /// How mouse, game pad and scripts push a thumbstick ("Movement", "Look"). The finger on a Thumbstick is not
    /// included.
    static Vec2 Stick(std::string_view stick);
    static void SetStick(std::string_view stick, Vec2 direction, InputSource source = InputSource::Code);

    // ---- the primary pointer: the mouse's left button or the first finger ----
    /// Pixels from the lower left corner, y upwards.
    static Vec2 PointerPosition();
    /// Whether the player points with a free mouse. Who then takes a game pad looks straight ahead again, and a finger
    /// is nowhere while it does not touch.
    static bool IsPointerMeant();
    /// Whether the player has walked or turned by key since the pointer was moved, and so may also mean what is ahead.
    static bool IsPointerIdle();
    static bool PointerHeld();
    static bool PointerPressed();   // in this frame
    static bool PointerReleased();  // in this frame
    /// Fingers on the screen; the mouse's button counts as one.
    static int PointersDown();
    /// While the mouse is captured, its pointer is hidden, moving it turns the view, and its left button is "Act".
    static bool IsMouseCaptured();
    static void CaptureMouse(bool isCaptured);

    /// Whether the player does anything at all: a button, a stick, a key or a finger.
    static bool AnyHeld();

    /// Lets go of all buttons and sticks without reporting releases; for tests and when the window loses the focus.
    static void Reset();
};

}  // namespace engine
