/*
 * Decides which visitors' names can be read from where the camera stands, and which way the names
 * turn. Both depend on the camera, so the world must run after somebody has moved and before a
 * name is checked.
 */
#include <gtest/gtest.h>

#include "game/Park/Visitors/DisplayNPCName.h"
#include "tests/game/GameWorld.h"

TEST(VisitorNames, OfFriendsWhoStandTogetherTheNearestIsRead) {
    GameWorld world(R"({"entities": [
        {"name": "Floor", "components": [{"type": "BoxCollider", "center": [0, -1, 0], "size": [99, 2, 99]}]},
        {"name": "Camera", "position": [0, 2, 0], "components": [{"type": "CameraView"}]},
        {"template": "park/Visitor", "name": "Ann", "position": [0, 0, 12]}, {"template": "park/Visitor", "name": "Ben", "position": [0.3, 0, 13]},
        {"template": "park/Visitor", "name": "Cid", "position": [4, 0, 13]}]})");
    // Only a full alpha of 1 counts as read, so a name that is still fading in or out does not.
    const auto isRead = [&](const char* who) {
        return world.Find(who)->GetInChildren<DisplayNPCName>()->opacity->alpha == 1;
    };
    for (const char* who : {"Ann", "Ben", "Cid"}) world.Find(who)->GetInChildren<DisplayNPCName>()->lblName->text = who;
    // Seen from the camera, Ben is little more than one degree beside Ann, while Cid is about 17
    // degrees to the side.
    world.Run(1);
    EXPECT_TRUE(isRead("Ann"));
    EXPECT_FALSE(isRead("Ben")) << "right behind Ann";
    EXPECT_TRUE(isRead("Cid"));
    world.Find("Ann")->SetPosition({-4, 0, 12});
    world.Run(1);
    EXPECT_TRUE(isRead("Ben"));
}

TEST(VisitorNames, FaceThePlayerAlsoWhileTheViewTurns) {
    GameWorld world(R"({"entities": [
        {"name": "Player"}, {"template": "park/Visitor", "name": "Ann", "position": [0, 0, 3]},
        {"template": "park/ParkCamera", "name": "Eye", "components": [{"type": "CameraControllerTP", "target": "Player"}]}]})");
    world.Frames(2);
    world.Find("Player")->SetPosition({9, 0, 0});
    // A single frame leaves the camera no time to settle, so the name must follow the view within
    // that same frame to stay within one degree of it.
    world.Frames(1);
    const Entity& name = world.Find("Ann")->GetInChildren<DisplayNPCName>()->GetEntity();
    EXPECT_LT(DegreesBetween(name.Rotation(), world.Find("Eye")->Rotation()), 1);
}
