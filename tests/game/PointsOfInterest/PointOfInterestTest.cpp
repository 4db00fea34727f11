/*
 * Checks who may hold a point of interest, how points are drawn at random, and which floor height
 * and level belong to a position. The small worlds are written as JSON, while the last test loads
 * the plan of the real house. The height queries are static and answer from the areas that are
 * active in the current world, so the world must exist before the first question.
 */
#include "game/PointsOfInterest/PointOfInterest.h"

#include <gtest/gtest.h>

#include "game/Pets/PetBehaviour.h"
#include "game/PointsOfInterest/HeightAreas.h"
#include "tests/PlayWorld.h"

TEST(PointOfInterest, BelongsToOneAtATime) {
    PlayWorld world;
    const Ref<PointOfInterest> point = Entity::New("Point")->Add<PointOfInterest>();
    const Ref<Entity> cat = Entity::New("Cat"), other = Entity::New("Other");
    EXPECT_TRUE(point->Occupy(cat));
    // Occupying a point twice with the same entity succeeds, while another entity can neither take
    // the point nor free it.
    EXPECT_TRUE(point->Occupy(cat));
    EXPECT_FALSE(point->Occupy(other));
    EXPECT_FALSE(point->Free(other));
    EXPECT_FALSE(point->IsVacant(nullptr));
    Destroy(cat);
    // The destroyed cat gets one frame to disappear before the point is asked again.
    world.Frames(1);
    EXPECT_TRUE(point->Occupy(other)) << "whoever is gone holds nothing";
}

TEST(PointOfInterest, TheSameOneComesThreeTimesAtMost) {
    PlayWorld world(R"({"entities": [{"name": "Key", "components": [{"type": "PetBehaviour"}]}]})");
    std::vector<Ref<PointOfInterest>> points;
    for (int i = 0; i < 3; ++i) points.push_back(Entity::New("Point")->Add<PointOfInterest>());
    const Ref<PetBehaviour> key = Entity::New("Key")->Add<PetBehaviour>();
    Ref<PointOfInterest> last;
    int repeats = 0;
    for (int i = 0; i < 500; ++i) {
        const Ref<PointOfInterest> now =
            PointOfInterest::GetRandom([](const PointOfInterest&) { return true; }, false, key);
        // Counts the length of the current run: A, A, B gives 1, 2, 1. Even, independent draws
        // among three points would bring about twelve runs of four or more in 500 rounds, so a
        // missing limit would show.
        repeats = now == last ? repeats + 1 : 1;
        last = now;
        ASSERT_LE(repeats, 3);
    }
}

TEST(HeightAreas, TheHighestPriorityTellsTheFloor) {
    PlayWorld world(R"({"entities": [
        {"name": "Room", "components": [{"type": "BoxCollider", "isTrigger": true, "size": [10, 10, 10]}, {"type": "FloorHeightArea", "Height": 1, "Priority": 1}]},
        {"name": "Ramp", "components": [{"type": "BoxCollider", "isTrigger": true, "size": [4, 4, 4]}, {"type": "LadderHeightArea", "Start": "RampStart", "End": "RampEnd", "Priority": 5}]},
        {"name": "RampStart"}, {"name": "RampEnd", "position": [0, 1, 1]}]})");
    EXPECT_FLOAT_EQ(HeightAreasManager::FloorHeight({0, 0.5f, 0.5f}), 0.5f);
    // The ramp runs from (0, 0, 0) to (0, 1, 1). The point (0, 0, 1) is nearest to its middle,
    // hence 0.5, and (0, 2, 2) lies at twice its length, hence 2.
    EXPECT_FLOAT_EQ(HeightAreasManager::FloorHeight({0, 0, 1}), 0.5f) << "the nearest point of the ramp's line";
    EXPECT_FLOAT_EQ(HeightAreasManager::FloorHeight({0, 2, 2}), 2) << "which goes on beyond its ends";
    // At x = 4 the ramp's box, which reaches to 2, is left behind and the room's box, which
    // reaches to 5, still counts. At 20 there is no area and the height is 0.
    EXPECT_FLOAT_EQ(HeightAreasManager::FloorHeight({4, 0, 0}), 1);
    EXPECT_FLOAT_EQ(HeightAreasManager::FloorHeight({20, 0, 0}), 0);
    world.Find("Ramp")->SetActive(false);
    EXPECT_FLOAT_EQ(HeightAreasManager::FloorHeight({0, 0.5f, 0.5f}), 1);
}

TEST(HeightAreas, EveryPointOfTheHouseIsAsHighAsItSays) {
    PlayWorld world(R"({"entities": [{"expand": "WorldPlan", "file": "world/house.json"}]})");
    for (const Ref<SubPoint>& point : SubPoint::allSubPoints())
        EXPECT_EQ(PointOfInterest::LevelOf(point->GetEntity().Position()), point->level) << point->Name();
    EXPECT_EQ(PointOfInterest::LevelOf({6.65f, 1.35f, 12.4f}), 0) << "half way up the stairs";
}
