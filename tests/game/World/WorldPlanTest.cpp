/*
 * Checks the house and park plans by using the built worlds: paths are searched, a body is pushed
 * along step by step, and rays are dropped where a hole or a wrong floor could be. The walking
 * tests put the body at a start, push it a fixed number of steps and judge only where it ends, so
 * a start must be free ground. The last two tests read tiny plans and compare the faults that are
 * reported, each with its line.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "engine/navigation/Navigation.h"
#include "engine/physics/CharacterBody.h"
#include "engine/physics/Physics.h"
#include "game/World/PlanThings.h"
#include "tests/game/GameWorld.h"

namespace {

Node ReadPlan(const char* file) {
    Node plan;
    // EXPECT and not ASSERT, because ASSERT leaves with an empty return, which a function with a
    // result does not allow.
    EXPECT_TRUE(Content::Read(file, plan));
    return plan;
}

/// The house as its plan describes it, with a character that the tests let walk.
const char* HOUSE = R"({"entities": [
    {"expand": "WorldPlan", "file": "world/house.json"},
    {"name": "Walker", "position": [13.5, 0, 9.5], "layer": "Player", "components": [{"type": "CharacterBody", "radius": 0.28, "height": 1.7}]}]})";

}  // namespace

TEST(WorldPlan, PetsAndPlayerReachEveryPointOnTheFloor) {
    GameWorld world(HOUSE);
    world.Frames(2);
    const Vec3 start = world.Find("Walker")->Position();
    std::vector<Vec3> corners;
    int points = 0;
    const Node plan = ReadPlan("world/house.json");
    for (const Node& point : plan["points"].Items()) {
        // Only free points on level 0 are tried. The others are passed over and not counted.
        if (point["kind"].AsString() != "free" || point["level"].AsInt() != 0) continue;
        SCOPED_TRACE(point["id"].AsString());
        const Ref<Entity> entity = world.Find(point["id"].AsString());
        ASSERT_TRUE(entity);
        Vec3 beside;
        EXPECT_EQ(Navigation::FindPath(start, entity->Position(), corners, "Cat"), PathStatus::Complete);
        // The cat has to reach the point itself. For the player a walkable place within 0.7 of it
        // is enough, and without one `beside` would hold nothing to search for.
        ASSERT_TRUE(Navigation::NearestPoint(entity->Position(), 0.7f, beside, "Player"));
        EXPECT_EQ(Navigation::FindPath(start, beside, corners, "Player"), PathStatus::Complete);
        ++points;
    }
    // Without this the test would pass when the filter above matches no point at all.
    EXPECT_GT(points, 20);
}

TEST(WorldPlan, StairsCarryUpAndLockedDoorsStop) {
    GameWorld world(HOUSE);
    world.Frames(2);
    const Ref<CharacterBody> player = world.Find<CharacterBody>("Walker");
    ASSERT_TRUE(player);
    // Each step goes 0.05 along `way` and 0.05 down, so the body stays on the floor, follows steps
    // and sinks where the ground is missing.
    const auto walk = [&](Vec3 from, Vec3 way, int steps) {
        player->GetEntity().SetPosition(from);
        for (int i = 0; i < steps; ++i) player->Move(way * 0.05f + Vec3(0, -0.05f, 0));
        return player->GetEntity().Position();
    };
    // 130 steps cover up to 6.5, enough to climb from height 0 to the upper floor at 2.7.
    EXPECT_NEAR(walk({6.65f, 0, 15}, {0, 0, -1}, 130).y, 2.7f, 0.05f) << "up the stairs";
    CastHit railing;
    // The ray comes from above, so a floor at 2.7 over the lower steps would be hit first and fail
    // the limit of 2.
    EXPECT_TRUE(Physics::RayCast({7.22f, 5, 13.4f}, -UP, 9, railing) && railing.point.y < 2)
        << "over the lower steps one would stand on air";
    EXPECT_GT(walk({6.65f, 0.4f, 14.1f}, {1, 0, 0}, 30).x, 8) << "the lowest steps are open to the living room";
    // A free way would end at x = 14 + 60 * 0.05 = 17, so staying under 15.1 means that the door
    // has stopped the body.
    EXPECT_LT(walk({14, 0, 7.1f}, {1, 0, 0}, 60).x, 15.1f) << "the bathroom is locked at first";
    EXPECT_LT(walk({10.2f, 0, 9}, {0, 0, 1}, 60).z, 13) << "nothing stands in the arch";
    // The full way ends at z = 9 + 3 = 12, so more than 11.5 means that hardly anything was in the
    // way.
    EXPECT_GT(walk({10.2f, 0, 9}, {0, 0, 1}, 60).z, 11.5f) << "nothing stands in the arch";
    // Over a hole the downward part of 60 steps would sink the body by up to 3.
    EXPECT_NEAR(walk({18.5f, 0, 28.5f}, {0, 0, 1}, 60).y, 0, 0.05f) << "the player does not fall into the pool";
    // The small share of z presses the body sideways while it walks, so it has to slide along and
    // not get caught. A free walk ends at x = 10.1.
    EXPECT_GT(walk({7.6f, 0, 9.6f}, {1, 0, 0.2f}, 50).x, 9) << "along the wall from the litter tray to the arch";
    EXPECT_LT(walk({13.2f, 2.7f, 6.5f}, {-1, 0, -0.2f}, 30).x, 12) << "between treadmill and window";
}

TEST(WorldPlan, HouseAndParkAreReadWithoutErrors) {
    // Taken before the house is loaded, so errors from earlier tests do not count against this
    // one.
    const int errors = Content::ErrorCount();
    GameWorld house(HOUSE);
    house.Frames(1);
    std::string park;  // the whole scene, because the plan refers to characters in it
    ASSERT_TRUE(Content::ReadText("scenes/park.scene", park));
    Scenes::LoadText(park, "park");
    house.Frames(1);
    EXPECT_EQ(Content::ErrorCount(), errors);
    EXPECT_TRUE(Scenes::FindEntity("food-bowl"));
    EXPECT_TRUE(Scenes::FindEntity("fountain"));
    for (int turn = 0; turn < 360; turn += 10) {
        CastHit top;
        // A ring of radius 4.3 around the middle of the hill, with a ray every ten degrees that
        // must meet ground above 2.9.
        const Vec3 place = Vec3(-28, 5, 28) + FromEuler({0, float(turn), 0}) * FORWARD * 4.3f;
        EXPECT_TRUE(Physics::RayCast(place, -UP, 9, top) && top.point.y > 2.9f) << "the hill has a hole at " << turn;
        Vec3 floor;
        // Radius 10 lies well inside the pond, whose half axes are 18 and 14 in the pier test. No
        // place to stand may be found within 1 of the swimmer.
        const Vec3 swimmer = Vec3(29, 0, 13) + FromEuler({0, float(turn), 0}) * FORWARD * 10.0f;
        EXPECT_FALSE(Navigation::NearestPoint(swimmer, 1, floor, "Humanoid"))
            << "whoever turns up in the pond cannot get out at " << turn;
    }
    CastHit ground;
    EXPECT_TRUE(Physics::RayCast({17.1f, 5, 40.9f}, -UP, 9, ground) && ground.point.y < 0.1f)
        << "one stands on air beside the round stage";
}

TEST(WorldPlan, OnePierLeadsOutOverThePond) {
    GameWorld world(R"({"entities": [
        {"expand": "WorldPlan", "file": "world/park.json"},
        {"name": "Walker", "layer": "Player", "components": [{"type": "CharacterBody", "radius": 0.3, "height": 1.45, "stepHeight": 0.3}]}]})");
    world.Frames(2);
    const Ref<CharacterBody> player = world.Find<CharacterBody>("Walker");
    const auto walk = [&](Vec3 from, Vec3 way) {
        player->GetEntity().SetPosition(from);
        // 150 steps of 0.1 cover up to 15, so the walk from x = 5 would reach 20 if nothing
        // stopped it at the end of the pier.
        for (int i = 0; i < 150; ++i) player->Move(way * 0.1f + Vec3(0, -0.05f, 0));
        return player->GetEntity().Position();
    };
    const Vec3 end = walk({5, 0, 13}, RIGHT);
    EXPECT_NEAR(end.x, 15.2f, 0.2f) << "up to the boat, not into it";
    EXPECT_NEAR(end.y, 0.15f, 0.05f) << "on the planks";
    for (const float side : {-1.0f, 1.0f}) {
        // From the middle of the planks the body is pushed to each side and must stop 0.6 away, at
        // z = 12.4 and 13.6.
        EXPECT_NEAR(walk({13, 0.2f, 13}, FORWARD * side).z, 13 + side * 0.6f, 0.1f) << "nobody falls off its edge";
        EXPECT_LT(walk({5, 0, 13 + side * 1.6f}, RIGHT).x, 11.6f) << "beside it the shore is closed";
    }
    for (float turn = 0; turn < 360; turn += 3) {
        // Leaves out the turns from 261 to 279, where the planks rightly lead past the shore.
        if (std::abs(turn - 270) < 10) continue;  // the pier
        // The shore is taken as an ellipse around (29, 13) with half axes 18 and 14. Each walk
        // begins 1.5 outside it and heads inwards.
        const Vec3 out = FromEuler({0, turn, 0}) * FORWARD, shore = Vec3(29, 0, 13) + out * Vec3(18, 0, 14);
        const Vec3 reached = walk(shore + out * 1.5f, -out) - Vec3(29, 0, 13);
        // Divided by the half axes, a length of 1 lies exactly on the ellipse. The body must stop
        // between the two ellipses: 17.6 out along x gives 1.02 for the inner one and 0.98 for the
        // outer one.
        EXPECT_GT(glm::length(Vec2(reached.x / 17.3f, reached.z / 13.3f)), 1) << "one gets into the water at " << turn;
        EXPECT_LT(glm::length(Vec2(reached.x / 18, reached.z / 14)), 1) << "one is stopped on dry land at " << turn;
    }
    std::vector<Vec3> corners;
    EXPECT_EQ(Navigation::FindPath({5, 0, 13}, {15, 0.15f, 13}, corners, "Humanoid"), PathStatus::Complete);
}

TEST(WorldPlan, TwoThingsWithOneIdAreNamed) {
    Node plan;
    ParseError none;
    ASSERT_TRUE(ParseJson("{\"rooms\": [{\"id\": \"hall\"}],\n\"objects\": [{\"id\": \"sofa\"},\n{\"id\": \"hall\"}]}",
                          plan, none));
    const plan::Things things(plan);
    ASSERT_EQ(things.Faults().size(), 1u) << "in whatever section they stand";
    EXPECT_EQ(things.Faults()[0], std::pair(3, std::string("hall: so is called line 1, too")));
}

TEST(WorldPlan, WhatNobodyReadsIsNamed) {
    Node plan;
    ParseError none;
    ASSERT_TRUE(ParseJson(R"({"points": [
        {"id": "dig", "class": "PointOfInterest", "kind": "bound", "label": "By the bin", "allowRandomSelekt": false},
        {"id": "nap", "class": "PointOfIntrest"}]})",
                          plan, none));
    const plan::Things things(plan);
    // The entries are read here for the sake of the faults that this brings to light; the result
    // itself is not needed.
    things.Points();
    ASSERT_EQ(things.Faults().size(), 2u) << "fields and words of the plan itself are known";
    EXPECT_EQ(things.Faults()[0],
              std::pair(2, std::string("dig: nothing reads 'allowRandomSelekt'; did you mean 'allowRandomSelect'?")));
    EXPECT_EQ(things.Faults()[1],
              std::pair(3, std::string("no class 'PointOfIntrest'; did you mean 'PointOfInterest'?")));
}
