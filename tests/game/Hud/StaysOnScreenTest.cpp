/*
 * Checks that StaysOnScreen pushes a bubble back inside the screen while its tip goes on pointing
 * at the place it belongs to, as far as the bubble reaches.
 */
#include "game/Hud/StaysOnScreen.h"

#include <gtest/gtest.h>

#include "tests/PlayWorld.h"

// A screen of 1280 x 720 is as many units wide.
TEST(StaysOnScreen, MovesABubbleButNotItsTip) {
    struct Row {
        const char* name;
        float place, left, tip;  // from the left edge of the screen
    };
    // The bubble is 300 wide and keeps 8 from the edge: at 100 its left side would be at -50 and
    // is held at 8, at 1200 it is held at 1280 - 8 - 300 = 972. In the last row the tip stops 26
    // before the right side at 1272, so at 1246.
    const Row rows[] = {
        {"in the middle", 640, 490, 640},
        {"at the left edge", 100, 8, 100},
        {"at the right edge", 1200, 972, 1200},
        {"at something half off the screen", 1290, 972, 1246},
    };
    PlayWorld world(R"({"entities": [{"name": "Screen", "components": [{"type": "Canvas"}, {"type": "Element"}],
        "children": [{"name": "Bubble", "components": [{"type": "Element", "anchorMin": [0, 0.5], "anchorMax": [0, 0.5],
          "size": [300, 46]}, {"type": "StaysOnScreen", "tip": "./tip@Element"}],
          "children": [{"name": "tip", "components": [{"type": "Element", "size": [10, 10]}]}]}]}]})");
    const Ref<Element> bubble = world.Find<Element>("Bubble"), tip = world.Find<Element>("tip");
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        bubble->position.x = row.place;
        world.Frames(2);
        EXPECT_NEAR(bubble->ToScreen(Vec2(0)).x, row.left, 0.1f);
        EXPECT_NEAR(tip->ScreenCenter().x, row.tip, 0.1f);
    }
}
