#pragma once
#include "engine/input/Input.h"
#include "game/Views/UIManager.h"

/// A button with which the player acts in the world. A press that begins or ends while a window is open or time stands
/// still is meant for the window: its release does not count, however late it comes.
class WorldButton {
public:
    explicit WorldButton(const char* name) : name(name) {}

    /// Whether the player has just released a press that was meant for the world. Must be called in every frame.
    bool IsReleased() {
        const bool isCovered = Quarlo::Core::UIManager::CoversWorld();
        const bool pressed = Input::Pressed(name), held = Input::Held(name);
        if (pressed) wasDown = true;
        if (isCovered && (pressed || held)) isIgnored = true;
        const bool released = wasDown && Input::Released(name);
        const bool counts = released && !isIgnored && !isCovered;
        // When code releases a button, Input reports it one frame later. A press that ends without a report was
        // cancelled.
        const bool isOver = released || (!held && !wasHeld && !pressed);
        wasHeld = held || pressed;
        if (isOver) wasDown = held, isIgnored = held && isCovered;  // in a long frame the next press has begun already
        return counts;
    }
    /// Makes the release of the present press not count, because the press has done its work already.
    void Ignore() { isIgnored = true; }

private:
    const char* name;
    bool wasDown = false, wasHeld = false, isIgnored = false;
};

/// Whether one of the buttons was released. Asks all of them, because each must see every frame.
template <class Buttons> bool IsAnyReleased(Buttons& buttons) {
    bool isAny = false;
    for (WorldButton& button : buttons) isAny |= button.IsReleased();
    return isAny;
}
