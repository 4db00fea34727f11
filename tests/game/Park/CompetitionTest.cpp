/*
 * Stages contests in small worlds and decides them by reporting rings as reached, so nobody has to
 * run the course. RaceWorld starts its race while it is being built, which means its tests begin
 * with the race under way and differ in how they end it. The result tests then follow the prize
 * and the racers' names past the point where the menu, the race or a visitor's old name is gone.
 * The last test leaves racing aside and checks that a crown won on the hill fades with its wearer.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "game/Economy/CurrencyManager.h"
#include "game/Markers/TutorialManager.h"
#include "game/Park/Competitions/HillKing.h"
#include "game/Park/Competitions/Race.h"
#include "game/Park/Crowd/RavidoduzsNPCManager.h"
#include "tests/game/GameWorld.h"

namespace {

/// Two rings, the player and two visitors, on an endless floor.
struct RaceWorld : GameWorld {
    RaceWorld()
        : GameWorld(R"({"entities": [
        {"name": "Floor", "components": [{"type": "BoxCollider", "center": [0, -1, 0], "size": [200, 2, 200]}, {"type": "NavigationGround"}]},
        {"name": "Slot1"}, {"name": "Slot2", "position": [2, 0, 0]}, {"name": "Slot3", "position": [4, 0, 0]},
        {"name": "Ring1", "position": [0, 0, 60]}, {"name": "Ring2", "position": [40, 0, 60]},
        {"name": "Zone", "components": [{"type": "BoxCollider", "size": [20, 10, 20], "isTrigger": true}]},
        {"name": "Done", "active": false}, {"name": "Camera", "components": [{"type": "CameraView"}]},
        {"name": "Signs", "components": [{"type": "Canvas"}, {"type": "Element"}]},
        {"name": "Tutorials", "components": [{"type": "TutorialManager", "markersParent": "Signs", "pointerTemplate": "template:ui/AnimationPointer"}]},
        {"template": "park/ParkCharacter", "name": "Player", "components": [{"type": "Ravidoduz", "characterController": ".@CharacterBody", "animatorController": ".@Animator"}]},
        {"name": "Crowd", "components": [{"type": "RavidoduzsNPCManager", "npcTemplate": "template:park/Visitor", "numNPCs": 2, "spawnPoints": ["Slot1", "Slot2"], "player": "Player"}]},
        {"name": "Race", "components": [{"type": "RavidoduzsRaceManager", "player": "Player", "numCheckpoints": 2, "showMarkers": true, "checkpointTemplate": "template:park/RaceRing",
            "posiblePlacePoints": ["Ring1", "Ring2"], "slots": ["Slot1", "Slot2", "Slot3"], "competitionZones": ["Zone"], "doneMessage": "Done",
            "playerMovement": "playerMovement", "startCompetition": "startCompetition"}]}]})") {
        // The world gets one frame before the race starts, and Run(4) afterwards brings the race
        // to the state that the tests take for granted: running, with movement allowed or
        // forbidden as the race wants it.
        Frames(1);
        race->StartRace();
        Run(4);
    }
    /// Runs through all rings of the course.
    void Finish(const Ref<Ravidoduz>& who) {
        // Nobody is moved to the rings. The order of finish is therefore simply the order in which
        // a test calls this for its racers.
        for (const Ref<RaceCheckpoint>& ring : Scenes::FindAll<RaceCheckpoint>()) ring->OnCheckpointReached(ring, who);
    }
    // The index must be 0 or 1, as the crowd is set up with numNPCs 2 and the list is read without
    // a range check.
    Ref<Ravidoduz> Visitor(int i) { return RavidoduzsNPCManager::Current()->GetSpawnedNPCs()[size_t(i)]; }
    // RacerData counts places from 0 and this counts from 1, so a stored place of 1 is returned as
    // 2. A result of 0 means that who is not among the racers.
    int PlaceOf(const Ref<Ravidoduz>& who) {
        for (const RacerData& one : race->Racers())
            if (one.racer == who) return one.place + 1;
        return 0;
    }
    bool MayStartAnother() { return race->startCompetition->IsActionAllowed(); }

    // Members are initialized after the base class has built the world and before the
    // constructor's body runs. That is why the body can already use race.
    Ref<RavidoduzsRaceManager> race = Find<RavidoduzsRaceManager>("Race");
    Ref<Ravidoduz> player = Find<Ravidoduz>("Player");
};

}  // namespace

TEST(Race, EndsWithThePlayerOrTheLastVisitor) {
    {
        // The inner block ends this world before the next one is built. Rings and visitors are
        // found through static calls that take no world, so the two must not overlap.
        RaceWorld world;
        world.Finish(world.Visitor(0));
        EXPECT_TRUE(world.race->IsRunning()) << "one more visitor runs";
        // The slots lie at x = 0, 2 and 4 and the rings 60 away, so a distance below 5 from the
        // origin means the start and not the course.
        EXPECT_LT(glm::length(world.Visitor(0)->GetEntity().Position()), 5) << "it waits at the start";
        world.Finish(world.player);
        EXPECT_FALSE(world.race->IsRunning());
        EXPECT_EQ(world.PlaceOf(world.player), 2);
    }
    RaceWorld world;
    world.Finish(world.Visitor(0));
    world.Finish(world.Visitor(1));
    EXPECT_FALSE(world.race->IsRunning());
    // This is a copy, so ranking it once more leaves the race's own list alone. Ranking a list
    // that is already ranked must not change who is first.
    std::vector<RacerData> again = world.race->Racers();
    CompetitionManager::Rank(again);
    EXPECT_EQ(again[0].racer, world.Visitor(0)) << "the first one through wins, however often places are counted";
    // The player passed no ring and still gets a place, behind both visitors who finished.
    EXPECT_EQ(world.PlaceOf(world.player), 3);
}

TEST(Race, PointsAtEveryRingThatThePlayerStillNeeds) {
    RaceWorld world;
    // Counts the rings that carry a marker at this moment. The visitor's finish must leave both
    // markers standing, since they are there for the player, while one ring passed by the player
    // takes away just one.
    const auto signs = [] {
        const std::vector<Ref<RaceCheckpoint>> rings = Scenes::FindAll<RaceCheckpoint>();
        return std::count_if(rings.begin(), rings.end(), [](const Ref<RaceCheckpoint>& ring) {
            return TutorialManager::Instance()->AnimationMarkerHasInCat(ring->EntityRef());
        });
    };
    world.Finish(world.Visitor(0));
    EXPECT_EQ(signs(), 2);
    const Ref<RaceCheckpoint> ring = Scenes::Find<RaceCheckpoint>();
    ring->OnCheckpointReached(ring, world.player);
    EXPECT_EQ(signs(), 1);
}

// Each row ends a fresh race in its own way, and the same checks follow: a new race may start, the
// player may move, and no visitor is still racing.
TEST(Race, LeavesTheParkInOrderHoweverItEnds) {
    struct Row {
        const char* name;
        void (*end)(RaceWorld&);
    };
    const Row rows[] = {
        {"won", [](RaceWorld& world) { world.Finish(world.player), world.Run(3.2); }},
        {"the player runs away",
         [](RaceWorld& world) {
             // The zone is 20 wide around the origin, so it ends at x = 10 and x = 60 is far
             // outside. Staying out there is what leads to the logged interrupt.
             world.player->PutAt({60, 0, 0}, NO_TURN);
             world.Run(12);
             EXPECT_TRUE(world.Logged("Interrupt"));
         }},
        {"given up at the last ring",
         [](RaceWorld& world) {
             world.player->PutAt({60, 0, 0}, NO_TURN);
             // RunUntil stops as soon as the interrupt is logged, so the rings are reported right
             // after the race was given up. The finish then comes too late to count as a win.
             world.RunUntil(12, [&] { return world.Logged("Interrupt"); });
             world.Finish(world.player);
             world.Run(5);
             EXPECT_FALSE(world.Find("Done")->ActiveSelf()) << "a player who gave up does not win";
         }},
        {"the player goes home", [](RaceWorld& world) { world.Destroy("Race"), world.Frames(2); }},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        RaceWorld world;
        // Both actions are fetched before the race ends, because one row destroys the race entity
        // and they are still checked after that.
        const Ref<GameAction> start = world.race->startCompetition, movement = world.race->playerMovement;
        EXPECT_FALSE(start->IsActionAllowed());
        row.end(world);
        EXPECT_TRUE(start->IsActionAllowed());
        EXPECT_TRUE(movement->IsActionAllowed());
        // The loop covers the two visitors of the crowd. The part after && limits the check to
        // rows in which world.race still holds a race.
        for (int i = 0; i < 2; ++i)
            EXPECT_FALSE(world.Visitor(i)->GetInChildren<QB_Race>()->IsValid() && world.race)
                << "a visitor still races";
    }
}

TEST(RaceResults, KeepThePrizeOfAPlayerWhoseGameEndedBeforeItWasTaken) {
    GameWorld world(R"({"entities": [{"name": "Purse", "components": [{"type": "CurrencyManager"}]},
        {"template": "ui/RaceResultMenu", "name": "Results"}]})");
    world.Initialize(*world.Find<CurrencyManager>("Purse"));
    const Ref<RaceResultMenu> results = world.Find<RaceResultMenu>("Results");
    const auto coins = [] { return CurrencyManager::Instance()->GetCurrencyValue(CurrencyType::Coin); };
    const float before = coins();
    // The first argument is a place counted from 0. The visitor comes second and the player first,
    // so the prize due is the one in rewardTable[0].
    results->SetResults(1, "Whiskers", false);
    results->SetResults(0, "Me", true);
    for (int start = 0; start < 2; ++start) {  // and only once
        RaceResultMenu::GiveWaitingPrize();
        // The expected sum is the same in both passes: the first call has to pay the prize and the
        // second must add nothing to it.
        EXPECT_EQ(coins(), before + float(results->rewardTable[0]->val));
    }
}

TEST(RaceResults, KeepThePrizeOfWhoeverLeavesWhileTheFinishIsCelebrated) {
    RaceWorld world;
    world.Initialize(*CurrencyManager::Instance());
    // RaceWorld sets no result menu, so one is cloned from the template and assigned before the
    // finish.
    world.race->endRaceMenu = CloneOf(Templates::Load("ui/RaceResultMenu")->Get<RaceResultMenu>());
    const float before = CurrencyManager::Instance()->GetCurrencyValue(CurrencyType::Coin);
    world.Finish(world.player);
    // No frame runs between the finish and the loss of the race, whereas the test below waits 3.2
    // before it reads the menu. The prize must therefore be on record from the moment of the
    // finish.
    world.Destroy("Race");
    RaceResultMenu::GiveWaitingPrize();
    EXPECT_GT(CurrencyManager::Instance()->GetCurrencyValue(CurrencyType::Coin), before);
}

TEST(RaceResults, NameWhoeverRacedEvenIfThatOneHasLeftSince) {
    RaceWorld world;
    world.race->endRaceMenu = CloneOf(Templates::Load("ui/RaceResultMenu")->Get<RaceResultMenu>());
    // The name is copied now, since the visitor is about to be renamed.
    const std::string name = world.Visitor(0)->LocalizedName();
    world.Finish(world.Visitor(0));
    world.Finish(world.player);
    // The new name arrives after the finish but before the results are read. The menu has to show
    // the name under which the visitor raced, not the one it bears now.
    world.Visitor(0)->SetInteractableName("Somebody else");
    world.Run(3.2);
    EXPECT_EQ(world.race->endRaceMenu->lines[0]->GetEntity().FindDeep("lblName")->Get<Label>()->text, name);
}

TEST(HillKing, IsLookedThroughWithItsCrown) {
    GameWorld world(R"({"entities": [
        {"name": "Floor", "components": [{"type": "BoxCollider", "center": [0, -1, 0], "size": [200, 2, 200]}]},
        {"name": "Slot"}, {"name": "Top", "position": [0, 0, 30]},
        {"template": "park/ParkPlayer", "name": "Player", "layer": "Pets"},
        {"name": "Friend", "position": [0, 0, 1.6]},
        {"name": "Camera", "position": [0, 2.75, -3.3], "rotation": [11, 0, 0], "components": [{"type": "CameraView", "follows": "Friend"}, {"type": "ClearView"}]},
        {"name": "Crown", "active": false, "components": [{"type": "ModelRenderer", "model": "crown"}, {"type": "Billboard", "faceCamera": false}]},
        {"name": "Hill", "components": [{"type": "RavidoduzsHillKingManager", "player": "Player", "numCheckpoints": 1, "checkpointTemplate": "template:park/HillCrown",
            "posiblePlacePoints": ["Top"], "slots": ["Slot"], "crown": "Crown"}]}]})");
    const Ref<RavidoduzsHillKingManager> hill = world.Find<RavidoduzsHillKingManager>("Hill");
    world.Frames(1);
    hill->StartRace();
    world.Run(4);
    const Ref<RaceCheckpoint> prize = Scenes::Find<RaceCheckpoint>();
    // The crown starts inactive and as an entity apart from the player. Only reaching the ring
    // brings it into play, so ClearView has to find it on somebody who did not wear it at the
    // start.
    prize->OnCheckpointReached(prize, world.Find<Ravidoduz>("Player"));
    world.Run(1);
    // The camera follows Friend at z = 1.6 rather than the player, who is thus the one standing in
    // the way.
    EXPECT_GT(world.Find<ModelRenderer>("Crown")->GetFloat("_Transparency"), 0.8f);
}
