/*
 * Checks the parts of the HUD that work out sizes, scales and places of elements. The fitters run
 * through a table: each case becomes the text of a small screen with a "Box" in it, which is
 * loaded, run for a few frames and measured. The motions are checked at chosen times, and the safe
 * area first as plain arithmetic on rectangles, then through its component. The pretended screen
 * size and the safe area are shared by the whole program, so tests that change them set them again
 * before they end.
 */
#include "game/Hud/Fitters/Fitters.h"

#include <gtest/gtest.h>

#include "engine/render/CameraView.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Interface.h"
#include "game/Hud/Motions/ScalePanelController.h"
#include "game/Hud/Motions/ShineEffect.h"
#include "game/Hud/SafeArea.h"
#include "game/Hud/SafeAreaUtility.h"
#include "tests/PlayWorld.h"

namespace {

/// The size that a fitter gives to "Box" on a screen of 1600 x 900 pixels, where a unit is 1.25 pixels.
struct FitterCase {
    const char* name;
    const char* element;     // fields of the box's `Element`
    const char* components;  // the box's other components
    // Entities as JSON text separated by commas, put between the brackets of the box's child list;
    // it may be empty.
    const char* children;
    Vec2 screen, size;  // size 0: not checked
    float scale;        // 0: not checked
};

// The visible two are 200 wide together, and the hidden one makes it 270. The gap between these
// sums shows whether a fitter counts hidden elements.
const char* const TWO_AND_A_HIDDEN = R"({"name": "A", "components": [{"type": "Element", "size": [100, 40]}]},
    {"name": "B", "components": [{"type": "Element", "size": [100, 40]}]},
    {"name": "C", "active": false, "components": [{"type": "Element", "size": [70, 40]}]})";
const char* const NONE = "";
const Vec2 WIDE{1600, 900};

}  // namespace

TEST(Fitters, GiveElementsWhatFollowsFromOthers) {
    // clang-format off
    const FitterCase cases[] = {
        {"as long as its visible elements, with a gap behind each", R"("size": [10, 50])",
         R"({"type": "CSFitter", "content": "Box@Element", "parentOfElements": "Box", "add": 20, "isHorizontal": true})",
         TWO_AND_A_HIDDEN, WIDE, {240, 50}, 0},
        {"one is skipped", R"("size": [10, 50])",
         R"({"type": "CSFitter", "content": "Box@Element", "parentOfElements": "Box", "isHorizontal": true,
             "skip": ["Box/B@Element"]})",
         TWO_AND_A_HIDDEN, WIDE, {110, 50}, 0},
        {"nothing to count, but a least size", R"("size": [10, 50])",
         R"({"type": "CSFitter", "content": "Box@Element", "parentOfElements": "Box", "add": 20, "minSize": 80,
             "isHorizontal": true})",
         NONE, WIDE, {80, 50}, 0},
        {"as wide as all of them, the hidden ones too", R"("size": [10, 50])",
         R"({"type": "HorizontalFitter", "target": "Box@Element", "addValue": 5})",
         TWO_AND_A_HIDDEN, WIDE, {275, 50}, 0},
        {"round what hangs from its upper left corner", R"("size": [10, 10], "pivot": [0, 1])",
         R"({"type": "CustomContentFitter", "refreshOnStart": true, "_baseSize": [60, 60]})",
         R"({"name": "A", "components": [{"type": "Element", "position": [20, -30], "size": [100, 40]}]})",
         WIDE, {120, 70}, 0},
        {"a container for content twice its size", R"("size": [100, 100])",
         R"({"type": "ScaleFitter", "container": "Box@Element", "content": "Box/A@Element", "scaleRange": [0.4, 1]})",
         R"({"name": "A", "components": [{"type": "Element", "size": [200, 100]}]})", WIDE, {100, 100}, 0.5f},
        {"full size on a wide screen", R"("size": [100, 100])", R"({"type": "Scaler"})", NONE, {1800, 900}, {0, 0}, 1},
        {"smaller on an old one", R"("size": [100, 100])", R"({"type": "Scaler"})", NONE, {1200, 900}, {0, 0}, 0.75f},
        {"between two scales by the screen's form", R"("size": [100, 100])",
         R"({"type": "ARScaler", "minAR": {"aspectRatio": [4, 3], "scale": [0.5, 0.5]},
             "maxAR": {"aspectRatio": [16, 9], "scale": [1, 1]}})",
         NONE, {1400, 900}, {0, 0}, 0.75f},
        {"not beyond them", R"("size": [100, 100])",
         R"({"type": "ARScaler", "minAR": {"aspectRatio": [4, 3], "scale": [0.5, 0.5]},
             "maxAR": {"aspectRatio": [16, 9], "scale": [1, 1]}})",
         NONE, {2000, 900}, {0, 0}, 1},
    };
    // clang-format on
    for (const FitterCase& one : cases) {
        SCOPED_TRACE(one.name);
        // Set before the world is built, so that the canvas and the fitters start with this
        // screen.
        ScreenSize::Pretend(one.screen);
        const std::string box = std::string(R"({"name": "Box", "components": [{"type": "Element", )") + one.element +
                                "}, " + one.components + R"(], "children": [)" + one.children + "]}";
        // Left open on purpose: the next line adds the children and closes the brackets.
        const std::string screen = R"({"name": "Screen", "components": [{"type": "Canvas"}, {"type": "Element"}], )";
        PlayWorld world(R"({"entities": [)" + screen + R"("children": [)" + box + "]}]}");
        // The fitters depend on other elements, so the result is read only after a few frames.
        world.Frames(3);
        const Ref<Element> fitted = world.Find<Element>("Box");
        if (one.size != Vec2(0)) {
            // Examples from the table: two visible elements with a gap of 20 behind each give 2 *
            // (100 + 20) = 240, while the fitter that counts hidden ones gives 100 + 100 + 70 + 5
            // = 275. For the element hanging from the upper left corner, 20 + 100 and 30 + 40 give
            // 120 by 70, more than the base size of 60 by 60.
            EXPECT_NEAR(fitted->Size().x, one.size.x, 0.1f);
            EXPECT_NEAR(fitted->Size().y, one.size.y, 0.1f);
        }
        if (one.scale != 0) {
            // For ARScaler, 1400 / 900 is 1.56, halfway between 4:3 (1.33) and 16:9 (1.78), so the
            // scale is halfway between 0.5 and 1, which is 0.75. At 2000 / 900, or 2.22, it stays
            // at 1. For ScaleFitter, 100 of container for 200 of content gives 0.5, which lies
            // within its range.
            EXPECT_NEAR(fitted->GetEntity().LocalScale().x, one.scale, 0.01f);
        }
    }
    // Later tests would otherwise run on the screen of the last case.
    ScreenSize::Pretend({1280, 720});
}

TEST(Fitters, KeepAnElementFromStandingOut) {
    PlayWorld world(R"({"entities": [{"name": "Screen", "components": [{"type": "Canvas"}, {"type": "Element"}],
        "children": [
        {"name": "Place", "components": [{"type": "Element", "size": [1000, 500]}], "children": [
          {"name": "Picture", "components": [{"type": "Element", "anchorMin": [0, 0], "anchorMax": [1, 1], "size": [0, 0]},
            {"type": "FitAnchors", "fitter": "Ratio", "addWidth": 100}]}]},
        {"name": "Ratio", "components": [{"type": "Element"}, {"type": "AspectFitter", "ratio": 2}]}]}]})");
    world.Frames(1);
    // The place is 1000 wide; less the 100 of addWidth that leaves 900, and a ratio of 2 makes it
    // 450 high. Without addWidth it would be 500.
    EXPECT_NEAR(world.Find<Element>("Picture")->Size().y, 450, 0.1f);
}

TEST(Motions, RunToTheirEndAndBeginAnew) {
    PlayWorld world(R"({"entities": [{"name": "Screen", "components": [{"type": "Canvas"}, {"type": "Element"}],
        "children": [
        {"name": "Gleam", "components": [{"type": "Element"}]}, {"name": "Copy", "components": [{"type": "Element"}, {"type": "UISynchronizer", "targetUIElement": "Gleam@Element"}]},
        {"name": "Button", "components": [{"type": "Element"}, {"type": "ShineEffect", "movingObject": "Gleam@Element", "targetPosition": [100, 0, 0], "moveDuration": 1, "repeatInterval": 3}]},
        {"name": "Arrows", "components": [{"type": "Element"}, {"type": "SlidingArrows", "length": 50, "speed": 20}]}]}]})");
    const auto at = [&](const char* name) { return world.Find(name)->LocalPosition().x; };
    // The checks fall at 0.5, 2 and 3.5 seconds in all. The gleam needs 1 second for its 100
    // units, so it is halfway at the first check and resting at its end at the second.
    world.Run(0.5);
    EXPECT_NEAR(at("Gleam"), 50, 3);
    // The copy may lag a little: 3 units are 0.03 seconds of the gleam's movement.
    EXPECT_NEAR(at("Copy"), at("Gleam"), 3);
    world.Run(1.5);
    EXPECT_NEAR(at("Gleam"), 100, 0.1f);
    // 2 seconds at a speed of 20 make 40, still short of the length of 50.
    EXPECT_NEAR(at("Arrows"), 40, 1);
    world.Run(1.5);
    // The second round begins at 3 seconds, so at 3.5 the gleam is halfway again.
    EXPECT_NEAR(at("Gleam"), 50, 5) << "it has jumped back";
    // 3.5 seconds at 20 make 70; less one full length of 50, that leaves 20.
    EXPECT_NEAR(at("Arrows"), 20, 1);
}

TEST(SafeAreaUtility, KnowsWhereHolesAreHoweverTheScreenIsHeld) {
    using Utility = SafeAreaUtility;
    constexpr float HOLE = Utility::NotchScreenProportion;
    // The same screen held both ways. The strip for the hole comes off the long side: off the
    // height when upright, off the width when lying.
    const Utility::Rect upright{0, 0, 500, 1000}, lying{0, 0, 1000, 500};
    EXPECT_EQ(Utility::ApplyCutoutTop(upright), (Utility::Rect{0, 0, 500, 1000 * (1 - HOLE)}));
    EXPECT_EQ(Utility::ApplyCutoutTop(lying), (Utility::Rect{1000 * HOLE, 0, 1000 * (1 - HOLE), 500}));
    // Lying, the bottom strip is cut from the far end, so x stays 0 and only the width shrinks.
    // The top strip moves x as well.
    EXPECT_EQ(Utility::ApplyCutoutBottom(lying), (Utility::Rect{0, 0, 1000 * (1 - HOLE), 500}));
    const Utility::Rect both = Utility::ApplyCutoutIPhoneX(lying);
    EXPECT_FLOAT_EQ(both.y, 28);
    // Both ends lose a strip here, hence twice the proportion.
    EXPECT_FLOAT_EQ(both.width, 1000 * (1 - 2 * HOLE));
}

TEST(SafeArea, MovesBothSidesAwayFromAWideHole) {
    PlayWorld world(R"({"entities": [{"name": "Screen", "components": [{"type": "Canvas"}, {"type": "Element"}],
        "children": [{"name": "Left", "components": [{"type": "Element"}]}, {"name": "Right", "components": [{"type": "Element"}]}]}]})");
    SafeArea& area = *world.Find("Screen")->Add<SafeArea>();
    area.leftSide = {world.Find("Left")->Get<Element>()};
    area.rightSide = {world.Find("Right")->Get<Element>()};
    // Puts both sides back to 0 first, so that the answer is the shift of this one call. The safe
    // area is reset right after Apply, before anything else can see it.
    const auto moved = [&](float hole) {
        for (const char* side : {"Left", "Right"}) world.Find(side)->Get<Element>()->position.x = 0;
        Interface::SetSafeArea({hole, 0, 0, 0});
        area.Apply();
        Interface::SetSafeArea({0, 0, 0, 0});
        return Vec2(world.Find("Left")->Get<Element>()->position.x, world.Find("Right")->Get<Element>()->position.x);
    };
    EXPECT_EQ(moved(60), Vec2(0));
    // Only the first of the four insets is set, yet the right side has to move inwards by the same
    // 40 as the left, which keeps the screen even. At 60, neither side moves.
    EXPECT_EQ(moved(100), Vec2(40, -40));
}
