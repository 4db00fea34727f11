#include "game/Scenes/RTPManager.h"

#include <gtest/gtest.h>

#include "engine/physics/RigidBody.h"
#include "tests/game/GameWorld.h"

TEST(RTPManager, PutsThingsBackOnlyBehindThePlayersBack) {
    struct Row {
        const char* name;
        Vec3 thing;
        float turned;
        Vec3 player;
        float facing;
        bool mayRearrange, returns;
    };
    const Row rows[] = {
        {"away and turned, nobody near", {2, 0, 0}, 90, {0, 0, 20}, 0, false, true},
        {"carried off but not turned", {2, 0, 0}, 0, {0, 0, 20}, 0, false, false},
        {"turned on the spot", {0.2f, 0, 0}, 90, {0, 0, 20}, 0, false, false},
        {"the player is near its home", {12, 0, 0}, 90, {0, 0, 4}, 0, false, false},
        {"the player looks at it", {2, 0, 0}, 90, {0, 0, 20}, 180, false, false},
        {"behind the player, but its home is in view", {0, 0, 12}, 90, {0, 0, 6}, 180, false, false},
        {"the player may rearrange it", {2, 0, 0}, 90, {0, 0, 20}, 0, true, false},
        {"fell out of the world before the player's eyes", {2, -3, 0}, 90, {0, 0, 4}, 180, true, true},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        GameWorld world(R"({"entities": [{"name": "Player", "components": [{"type": "SceneObject", "id": "Player"}]},
          {"name": "Ball", "components": [{"type": "ReturnToPosition"}]}]})");
        world.Frames(1);
        const Ref<ReturnToPosition> ball = world.Find<ReturnToPosition>();
        ball->DoNotReturn = row.mayRearrange;
        world.Find("Player")->SetPlace(row.player, FromEuler({0, row.facing, 0}));
        ball->GetEntity().SetPlace(row.thing, FromEuler({0, row.turned, 0}));
        world.Frames(2);
        EXPECT_EQ(ball->GetEntity().Position() == Vec3(0), row.returns);
    }
}

TEST(Replacer, SendsLooseThingsHomeAndStopsThem) {
    GameWorld world(R"({"entities": [
      {"name": "Catcher", "position": [0, -3, 0], "components": [{"type": "BoxCollider", "isTrigger": true, "size": [20, 1, 20]}, {"type": "Replacer"}]},
      {"name": "Ball", "components": [{"type": "SphereCollider", "radius": 0.1}, {"type": "RigidBody"}, {"type": "Item"}, {"type": "ReturnToPosition"}]}]})");
    const Ref<Entity> ball = world.Find("Ball");
    ASSERT_TRUE(world.RunUntil(3, [&] { return ball->Position().y < -2; }));
    ASSERT_TRUE(world.RunUntil(1, [&] { return ball->Position().y > -0.2f; }));
    EXPECT_LT(glm::length(ball->Get<RigidBody>()->Velocity()), 1);
}
