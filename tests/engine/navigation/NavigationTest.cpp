/*
 * Checks that path finding takes its floor and its obstacles from components marked in the scene,
 * and that it follows a box that is switched on and moved during play.
 */
#include "engine/navigation/Navigation.h"

#include <gtest/gtest.h>

#include "tests/PlayWorld.h"

TEST(Navigation, FollowsWhatIsMarkedInTheScene) {
    PlayWorld world(R"({"entities": [
        {"name": "Floor", "position": [0, -0.5, 0], "components": [
            {"type": "BoxCollider", "size": [10, 1, 10]}, {"type": "NavigationGround"}]},
        {"name": "Walls", "components": [{"type": "NavigationObstacle"}], "children": [
            {"name": "Left", "position": [-3, 1, 0], "components": [{"type": "BoxCollider", "size": [4, 2, 0.2]}]},
            {"name": "Right", "position": [3, 1, 0], "components": [{"type": "BoxCollider", "size": [4, 2, 0.2]}]}]},
        {"name": "Door", "position": [0, 1, 0], "components": [{"type": "BoxCollider", "size": [2, 2, 0.1]}]},
        {"name": "Box", "active": false, "position": [0, 0.5, 0], "components": [
            {"type": "BoxCollider", "size": [2, 1, 0.5]}, {"type": "NavigationObstacle"}]}
    ]})");
    world.Frames(1);
    std::vector<Vec3> corners;
    const auto way = [&] { return Navigation::FindPath({-3, 0, -3}, {-3, 0, 3}, corners, "Cat"); };
    EXPECT_EQ(way(), PathStatus::Complete) << "doors do not cut the floor";

    // Left and Right leave a gap from x -1 to 1, which the 2 wide Box fills from edge to edge, so
    // the path can only be partial. No frame runs in between: switching on must count for the next
    // question.
    world.Find("Box")->SetActive(true);
    EXPECT_EQ(way(), PathStatus::Partial);

    world.Find("Box")->SetPosition({4, 0.5f, 4});
    world.Frames(1);
    EXPECT_EQ(way(), PathStatus::Complete);

    EXPECT_TRUE(Navigation::HasAgent("Catnap"));
    EXPECT_FALSE(Navigation::HasAgent("Horse"));
}
