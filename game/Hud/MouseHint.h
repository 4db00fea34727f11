#pragma once
#include "game/Hud/ShownAtTimes.h"

/// Says how the pointer comes back: once, when the mouse is caught and there are buttons that it would be good for.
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
    float secondsLeft = -1;  // below 0: not asked yet
};
