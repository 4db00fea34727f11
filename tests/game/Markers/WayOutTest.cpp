#include "game/Markers/WayOut.h"

#include <gtest/gtest.h>

#include "engine/physics/CharacterBody.h"
#include "game/Common/InSight.h"
#include "game/Doors/Door.h"
#include "tests/game/RunningGame.h"

static const std::string ROOM_WITH_A_DOOR = R"({"entities": [
    {"name": "Player", "layer": "Player", "components": [{"type": "CharacterBody", "radius": 0.28, "height": 1.7, "stepHeight": 0.15}]},
    {"name": "Floor", "components": [{"type": "BoxCollider", "center": [0, -0.5, 0], "size": [12, 1, 12]}, {"type": "NavigationGround"}]},
    {"name": "Wall on the left", "position": [-3.25, 1.35, 0], "components": [{"type": "BoxCollider", "size": [5.5, 2.7, 0.2]}, {"type": "NavigationObstacle"}]},
    {"name": "Wall on the right", "position": [3.25, 1.35, 0], "components": [{"type": "BoxCollider", "size": [5.5, 2.7, 0.2]}, {"type": "NavigationObstacle"}]},
    {"name": "Wall over the door", "position": [0, 2.4, 0], "components": [{"type": "BoxCollider", "size": [1, 0.6, 0.2]}]},
    {"name": "Wall behind the door", "position": [0, 1.35, 2.1], "components": [{"type": "BoxCollider", "size": [12, 2.7, 0.2]}, {"type": "NavigationObstacle"}]},
    {"name": "Thing", "position": [-4, 0, 1.5]})";

TEST(WayOut, TakesWhoeverWalksStraightToTheSignThroughTheDoor) {
    PlayWorld world(ROOM_WITH_A_DOOR + "]}");
    constexpr int LOOKS_EVERY = 15;             // frames
    constexpr float EYE = 1.55f, STEP = 0.05f;  // metres
    const Ref<Entity> player = world.Find("Player"), thing = world.Find("Thing");
    const Ref<CameraView> camera = Entity::New("Camera")->Add<CameraView>();
    WayOut way;
    for (float x = -3; x <= 3; x += 0.25f)
        for (const float z : {-0.4f, -0.8f, -1.5f, -3.0f}) {
            SCOPED_TRACE(Format("from {0} {1}", x, z));
            player->SetPosition({x, 0, z});
            Vec3 ahead{0};
            bool isLed = true;
            for (int frame = 0; frame < 300 && isLed; ++frame) {
                const Vec3 eye = player->Position() + UP * EYE;
                const bool looks = frame % LOOKS_EVERY == 0;
                if (looks) isLed = way.Find(*player, eye, *thing, "Player");
                const Vec3 sign = way.PlaceFor(*player, *camera), toSign = AlongGround(sign - eye);
                if (looks && isLed) {
                    CastHit behind;
                    EXPECT_TRUE(IsInSight(eye, sign)) << "it hangs over the wall";
                    EXPECT_TRUE(Physics::RayCast(eye, sign - eye, 20, behind));
                    EXPECT_LT(behind.point.y, 0.1f) << "it hangs on " << behind.entity->name;
                }
                if (glm::length(toSign) > STEP) ahead = Normalized(toSign);
                player->Get<CharacterBody>()->Move((ahead - UP) * STEP);
            }
            EXPECT_FALSE(isLed) << "the wall holds the player";
        }
}

TEST(WayOut, PointsAtTheDoorPastAPole) {
    PlayWorld world(ROOM_WITH_A_DOOR + R"(,
        {"name": "Pole", "position": [0, 0.6, -2.5], "components": [{"type": "BoxCollider", "size": [0.3, 1.2, 0.3]}, {"type": "NavigationObstacle"}]}]})");
    const Ref<Entity> player = world.Find("Player");
    player->SetPosition({0.1f, 0, -4});
    WayOut way;
    ASSERT_TRUE(way.Find(*player, player->Position() + UP * 1.55f, *world.Find("Thing"), "Player"));
    const Vec3 sign = way.PlaceFor(*player, *Entity::New("Camera")->Add<CameraView>());
    EXPECT_GT(sign.z, -0.7f) << "it stands beside the pole";
    EXPECT_LT(std::abs(sign.x), 0.5f);
}

struct WayThroughTheHouse : RunningGame {
    /// Where the line from the player's eye to the sign meets the player's floor.
    Vec3 SeenAt(Vec3 from, Vec3 thing) {
        const Ref<Entity> player = world->Find("Player"), target = Entity::New("Target");
        player->SetPosition(from);
        target->SetPosition(thing);
        const Vec3 eye = from + UP * 1.55f;
        WayOut way;
        EXPECT_TRUE(way.Find(*player, eye, *target, "Player"));
        const Vec3 toSign = way.PlaceFor(*player, *CameraView::Main()) - eye;
        Destroy(target);
        return eye + toSign * std::min(1.55f / -toSign.y, 100.0f);
    }
};

TEST_F(WayThroughTheHouse, LeadsPastTheBedsToTheOpenDoorAndToTheFirstStep) {
    for (const Ref<Door>& door : Scenes::FindAll<Door>()) door->Disable(false), door->SetStateForce(1);
    world->Run(1);
    constexpr float WALL = 17, DOOR = 12.5f;  // the door to the yard
    for (const Vec3 from : {Vec3(9.9f, 0, 15.2f), Vec3(10.4f, 0, 15.6f), Vec3(14.8f, 0, 15)}) {
        SCOPED_TRACE(from.x);
        const Vec3 way = SeenAt(from, {16.5f, 0, 30}) - from;
        EXPECT_NEAR(from.x + way.x * (WALL - from.z) / way.z, DOOR, 0.5f);
    }
    const Vec3 lowestStep(6.65f, 0, 14.6f), highestStep(6.65f, 2.7f, 10.2f), up(10, 2.7f, 9), down(13, 0, 15);
    for (const Vec3 from : {Vec3(11.5f, 0, 13), Vec3(10, 0, 13), Vec3(12.5f, 0, 11.5f), Vec3(10, 2.7f, 8.5f),
                            Vec3(8, 2.7f, 8), Vec3(11.5f, 2.7f, 9)}) {
        SCOPED_TRACE(Format("{0} {1}", from.x, from.y));
        const bool isDown = from.y == 0;
        EXPECT_LT(glm::distance(SeenAt(from, isDown ? up : down), isDown ? lowestStep : highestStep), 0.9f);
    }
    const Vec3 rimOfTheWaterBowl(11.5f, 0.12f, 8), newPet(12.62f, 0, 6.6f);
    EXPECT_GT(SeenAt(rimOfTheWaterBowl, newPet).x, 13) << "it leads past the hall";
}
