#pragma once
#include "engine/input/Input.h"
#include "game/Views/UIManager.h"

/// A button by which the player does something in the world. While a window lies over the world or time stands still a
/// press is not meant for the world, and so is its end, however late that comes.
class WorldButton {
public:
    explicit WorldButton(const char* name) : name(name) {}

    /// To be asked once a frame: whether a press ends now that was meant for the world.
    bool IsReleased() {
        const bool isCovered = Quarlo::Core::UIManager::CoversWorld();
        const bool pressed = Input::Pressed(name), held = Input::Held(name);
        if (pressed) wasDown = true;
        if (isCovered && (pressed || held)) isIgnored = true;
        const bool released = wasDown && Input::Released(name);
        const bool counts = released && !isIgnored && !isCovered;
        // What code lets go shows its release a frame later; a press that ends without one was cancelled.
        const bool isOver = released || (!held && !wasHeld && !pressed);
        wasHeld = held || pressed;
        if (isOver) wasDown = isIgnored = false;
        return counts;
    }
    /// The present press has done its work already.
    void Ignore() { isIgnored = true; }

private:
    const char* name;
    bool wasDown = false, wasHeld = false, isIgnored = false;
};

/// Whether one of them is released. Each is asked, or the others would miss their press.
template <class Buttons> bool IsAnyReleased(Buttons& buttons) {
    bool isAny = false;
    for (WorldButton& button : buttons) isAny |= button.IsReleased();
    return isAny;
}
