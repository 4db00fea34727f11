/*
 * Tests what is left out of a picture and what is drawn anew. The first test gives a Cover a wall
 * and a floor as sheets and asks it which boxes they hide from one viewpoint. The second draws a
 * scene frame by frame and compares both the pixels and the number of bytes that the renderer
 * copied.
 */
#include "engine/render/Cover.h"

#include <gtest/gtest.h>

#include <glm/gtc/matrix_transform.hpp>

#include "engine/core/Text.h"
#include "engine/render/CameraView.h"
#include "engine/ui/DrawStage.h"
#include "tests/PlayWorld.h"
#include "tests/engine/platform/TemporaryFolder.h"

namespace {

LookBounds BoxAt(Vec3 middle, Vec3 size) { return {middle - size / 2.0f, middle + size / 2.0f}; }

/// A wall across the view, 4 m ahead, with a doorway in its middle, and a floor that reaches behind the eyes.
TEST(Cover, HidesWhatNobodySees) {
    // The doorway is cut out from x -0.5 to 0.5 and up to a height of 2, in a wall 6 wide and 3
    // high.
    const Sheet* wall = FindSheet(*LayFlatPiece("kit_core", {6, 3}, {{{-0.5f, 0}, {0.5f, 2}}}));
    const Sheet* floor = FindSheet(*LayFlatPiece("kit_floor", {12, 12}));
    ASSERT_TRUE(wall && floor);
    EXPECT_FALSE(FindSheet(*FindRecipe("sofa")));
    EXPECT_FALSE(FindSheet(*LayFlatPiece("kit_wall", {6, 3}))) << "only the wall's core has no joints";

    Cover cover;
    const Shot shot = Shot::LookAt({0, 1.5f, 0}, {0, 1.5f, 4}, 54, 16 / 9.0f);
    // Begin sets the viewpoint, so it comes before the sheets, and the sheets come before the
    // first question.
    cover.Begin(shot.view, shot.projection);
    cover.Add(*wall, glm::translate(Mat4(1), Vec3(0, 0, 4)));
    cover.Add(*floor, Mat4(1));

    struct Row {
        const char* name;
        LookBounds box;
        bool isHidden;
    };
    // Boxes are judged by where they appear on the wall's plane at z 4. The one whose corner shows
    // has its left side at x 0.7 and its far edge at z 6.4, which is seen at 0.7 * 4 / 6.4 = 0.44,
    // inside the doorway's 0.5. What lies behind the eyes is out of view and so counts as hidden,
    // but a box round the eyes must not.
    const Row rows[] = {
        {"behind the wall", BoxAt({2, 1, 6}, Vec3(0.5f)), true},
        {"before it", BoxAt({2, 1, 3}, Vec3(0.5f)), false},
        {"a picture on its front", BoxAt({2, 1.5f, 3.89f}, {0.4f, 0.4f, 0.04f}), false},
        {"a picture on its back", BoxAt({2, 1.5f, 4.11f}, {0.4f, 0.4f, 0.04f}), true},
        {"a shelf let into it", BoxAt({2, 1.5f, 4}, {0.5f, 0.5f, 0.4f}), false},
        {"behind the doorway", BoxAt({0, 1, 6}, Vec3(0.5f)), false},
        {"a corner shows in the doorway", BoxAt({1.1f, 1, 6}, Vec3(0.8f)), false},
        {"higher than the wall", BoxAt({2, 2, 6}, {0.5f, 5, 0.5f}), false},
        {"under the floor", BoxAt({1, -1, 2}, Vec3(0.5f)), true},
        {"under the floor, and as wide", BoxAt({0, -0.3f, 0}, {11, 0.05f, 11}), true},
        {"on the floor, and as wide", BoxAt({0, 0.03f, 0}, {11, 0.05f, 11}), false},
        {"behind the eyes", BoxAt({0, 1, -3}, Vec3(0.5f)), true},
        {"round the eyes", BoxAt({0, 1.5f, 0}, Vec3(1)), false},
    };
    for (const Row& row : rows) EXPECT_EQ(cover.Hides(row.box), row.isHidden) << row.name;
}

/// The shadows of resting things are kept, and those of moving things are added in each frame. A thing that moves away
/// must leave no shadow behind.
TEST(DrawStage, ShadowsGoWhereTheirThingGoes) {
    std::string scene = R"({"entities": [
      {"name": "Eye", "position": [0, 6, 0], "rotation": [90, 0, 0], "components": [{"type": "CameraView", "fieldOfView": 40}]},
      {"name": "Floor", "components": [{"type": "FlatPiece", "model": "kit_soft_floor", "size": [8, 8]}]},
      {"name": "Mover", "position": [-1, 1.6, 0], "components": [{"type": "ModelRenderer", "model": "box"}]})";
    for (int i = 0; i < 30; ++i)
        scene += R"(, {"position": [)" + NumberText(i * 0.2 - 3) +
                 R"(, 0, 3], "components": [{"type": "ModelRenderer", "model": "box"}]})";
    PlayWorld world(scene + "]}");
    ScreenSize::Pretend({160, 90});
    const TemporaryFolder folder;
    const auto draw = [&] {
        TakeScreenshot(folder.File("shadows.png"));
        // The window is taken before the frame, since it is no longer the current one afterwards,
        // and read when the frame is drawn.
        const Window* window = Window::Current();
        world.Frames(1);
        return window->Read().pixels;
    };
    for (int i = 0; i < 8; ++i) draw();  // until the row of boxes counts as not moving
    const Ref<Entity> mover = Scenes::FindEntity("Mover");
    mover->SetPosition({1, 1.6f, 0});  // now it counts as moving
    const std::vector<uint8_t> there = draw();
    const int64_t copied = Renderer::counts.copiedBytes;
    mover->SetPosition({-1, 1.6f, 0});
    const std::vector<uint8_t> back = draw();
    mover->SetPosition({1, 1.6f, 0});
    // The mover is back where it was for the first picture, so a shadow left at x -1 would make
    // the two differ.
    EXPECT_EQ(draw(), there);
    EXPECT_NE(there, back);
    // Covers the last two draws, in which only the mover changed its place.
    const int64_t copies = Renderer::counts.copiedBytes - copied;
    EXPECT_GT(copies, 0);
    EXPECT_LT(copies, 1000000) << "not the whole maps";
    // The window and the screen size belong to the whole program, so later tests need them put
    // back.
    CloseScreenshotWindow();
    ScreenSize::Pretend({1280, 720});
}

}  // namespace
