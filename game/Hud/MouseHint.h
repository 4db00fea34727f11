#pragma once
#include "game/Hud/ShownAtTimes.h"

/// Tells new players how to get the pointer back. It appears once, when the mouse is captured while the HUD shows
/// buttons that need a pointer.
class MouseHint final : public ShownAtTimes {
public:
    // Set in the scene.
    Ref<Entity> buttons;  // the lesson hides them
    float seconds = 8;    // of the real clock, until it has been read
    FIELDS(buttons, seconds)
    void Check(ContentCheck& check) const override { check.Needs(buttons, "buttons"); }

protected:
    bool IsWanted() override;

private:
    float secondsLeft = -1;  // below 0: not read from the preferences yet
};
