/*
 * Places a pet at height 1 beside a single box and checks what its step detectors report. The
 * box's position and size decide whether there is level ground, a drop or an edge to climb. Found
 * builds the world, listens for a short time and hands back the place, or nothing.
 */
#include "game/Pets/StepDetectors.h"

#include <gtest/gtest.h>

#include "tests/game/GameWorld.h"

namespace {

/// Puts a pet next to a box and returns the last place that its detector has found, if any.
template <class Detector> std::optional<Vec3> Found(const std::string& position, const std::string& size) {
    const std::string box =
        R"({"position": )" + position + R"(, "components": [{"type": "BoxCollider", "size": )" + size + "}]}";
    GameWorld world(R"({"entities": [)" + box + R"(,
        {"name": "Pet", "position": [0, 1, 0], "components": [
            {"type": "StepDownDetector", "raycastPoint": "./Nose", "groundPoint": "."}, {"type": "StepUpDetector", "raycastPoint": "./Nose"}],
         "children": [{"name": "Nose", "position": [0, 0.1, 0.4]}]}]})");
    std::optional<Vec3> found;
    // Subscribed before time runs, so no report is missed. A later report replaces an earlier one.
    world.Find<Detector>("Pet")->onFound.Add(Callback<Vec3>(nullptr, [&](Vec3 place) { found = place; }));
    world.Run(0.1);
    return found;
}

}  // namespace

TEST(StepDetectors, KnowWhereTheFloorEnds) {
    // A box 1 high around y = 0.5 has its top at 1, level with the pet's feet; around y = -0.5 its
    // top is at 0, a drop of 1.
    EXPECT_FALSE(Found<StepDownDetector>("[0, 0.5, 0]", "[4, 1, 4]")) << "level ground";
    const auto below = Found<StepDownDetector>("[0, -0.5, 0]", "[4, 1, 4]");
    ASSERT_TRUE(below);
    EXPECT_NEAR(below->y, 0, 0.02);
    const auto deep = Found<StepDownDetector>("[0, -9, 0]", "[4, 1, 4]");
    ASSERT_TRUE(deep);
    // The top lies at -8.5, far out of reach, yet a place is still reported: 2 below the nose,
    // which is at 1.1, and that makes -0.9.
    EXPECT_NEAR(deep->y, -0.9, 0.02);
}

TEST(StepDetectors, FindTheEdgeThatAPetCanClimb) {
    // The top is at 1.5, half a unit above the feet, and the front face at z = 1, which is 0.6
    // before the nose. The second box reaches up to 10.
    const auto edge = Found<StepUpDetector>("[0, 0.75, 1.5]", "[6, 1.5, 1]");
    ASSERT_TRUE(edge);
    EXPECT_NEAR(edge->y, 1.5, 0.02);
    EXPECT_FALSE(Found<StepUpDetector>("[0, 5, 1.5]", "[6, 10, 1]")) << "too high";
}
