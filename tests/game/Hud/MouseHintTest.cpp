/*
 * Checks that with the mouse caught a MouseHint waits for its buttons to be active, shows for a
 * limited time, and has no second showing through another hint in the same run.
 */
#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "tests/game/GameWorld.h"

TEST(MouseHint, IsReadOnceWhileTheMouseIsCaughtAndThereAreButtons) {
    GameWorld world(R"({"entities": [
        {"name": "Buttons", "active": false},
        {"name": "First", "components": [{"type": "Element"}, {"type": "MouseHint", "buttons": "Buttons"}]},
        {"name": "Later", "active": false,
         "components": [{"type": "Element"}, {"type": "MouseHint", "buttons": "Buttons"}]}]})");
    const auto isSeenAfter = [&](const char* name, double seconds) {
        world.Run(seconds);
        return world.Find(name)->Get<Opacity>()->alpha > 0;
    };
    Input::CaptureMouse(true);
    EXPECT_FALSE(isSeenAfter("First", 10)) << "nothing to press yet";
    // The ten seconds without buttons must not count as reading time: the hint is still seen 5
    // seconds from here and gone after 10.
    world.Find("Buttons")->SetActive(true);
    EXPECT_TRUE(isSeenAfter("First", 5));
    EXPECT_FALSE(isSeenAfter("First", 5));
    world.Find("Later")->SetActive(true);
    EXPECT_FALSE(isSeenAfter("Later", 1)) << "in the next start";
    Input::CaptureMouse(false);
}
