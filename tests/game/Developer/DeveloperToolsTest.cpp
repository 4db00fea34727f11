#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "game/Developer/Probes.h"
#include "game/Developer/SceneTools.h"
#include "game/Developer/SteeredPet.h"
#include "game/Scenes/RTPManager.h"
#include "tests/game/GameWorld.h"

TEST(POILevelChecker, FindsPointsOffTheirFloorAndNoneInTheHouse) {
    GameWorld world(R"({"entities": [{"expand": "WorldPlan", "file": "world/house.json"},
        {"name": "Checker", "components": [{"type": "POILevelChecker"}]}]})");
    world.Frames(1);
    EXPECT_EQ(world.Find<POILevelChecker>()->CheckLevels(), 0);
    const Ref<Entity> floating = Entity::New("Floating");
    floating->SetPosition({10, 0.3f, 12});
    floating->Add<PointOfInterest>();
    EXPECT_EQ(world.Find<POILevelChecker>()->CheckLevels(), 1);
}

TEST(ReturnToPositionSetup, LeavesAloneWhatFindsHomeAlready) {
    GameWorld world(R"({"entities": [{"name": "Shelf", "components": [{"type": "ReturnToPositionSetup"}], "children": [
      {"name": "Ball", "components": [{"type": "ReturnToPosition"}]}, {"name": "Vase"}]}]})");
    world.Find<ReturnToPositionSetup>()->RestoreScripts();
    EXPECT_FALSE(world.Find<ReturnToPosition>("Ball")->DoNotReturn);
    EXPECT_TRUE(world.Find<ReturnToPosition>("Vase")->DoNotReturn);
}

TEST(SimulateButtonPress, PressesTwiceASecondAndLetsGo) {
    GameWorld world(R"({"entities": [{"name": "Finger",
        "components": [{"type": "SimulateButtonPress", "buttonName": "Act"}]}]})");
    int presses = 0, held = 0;
    constexpr int FRAMES = 120;
    for (int i = 0; i < FRAMES; ++i) {
        world.Frames(1);
        presses += Input::Pressed("Act");
        held += Input::Held("Act");
    }
    EXPECT_NEAR(presses, 4, 1);
    EXPECT_LT(held, FRAMES / 2);
    Input::Reset();
}

TEST(PathTraceInput, LeadsAPetRoundAndRound) {
    GameWorld world("try/steering.scene");
    for (const char* mark : {"B", "C", "D", "A", "B"}) {
        const Vec3 place = world.Find(mark)->Position();
        EXPECT_TRUE(world.RunUntil(30, [&] { return glm::distance(world.Find("Cat")->Position(), place) < 0.8f; }))
            << mark;
    }
}
