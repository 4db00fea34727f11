/*
 * Checks how hearts turn into keys, how keys unlock and open doors, and how the areas behind them
 * appear. TestRoad stands in for the season pass: a test sets its hearts and then calls
 * onNewMarkReached, and the DoorsManager brings doors and areas up to date. Setting the hearts
 * alone is not enough.
 */
#include "game/Rooms/DoorsManager.h"

#include <gtest/gtest.h>

#include "game/Doors/Door.h"
#include "game/PointsOfInterest/PointGroups.h"
#include "game/Scenes/WindowQueue.h"
#include "tests/game/GameWorld.h"

namespace {

/// A hearts road with the number of hearts that a test sets.
struct TestRoad final : Component, ISeasonPass {
    int hearts = 0;
    int Score() const override { return hearts; }
    bool AreMarksCreated() const override { return true; }
    bool IsOpen() const override { return false; }
    void Close() override {}
    void AddDelivery(Ref<Delivery>) override {}
    // Game code that asks for the season pass through the static instance gets this one.
    void OnCreated() override { ISeasonPass::instance = this; }
    const PlaceInQueue newLevel{SelfOpening::NewLevel};  // keeps the windows for new rooms closed
};
// Makes the type known by name, so that the JSON below can create it.
REGISTER(TestRoad)

constexpr const char* ROOMS = R"({"entities": [
  {"name": "Rewards", "components": [{"type": "RewardsManager", "rewardsDataBaseWithoutRavidoduzs": "RewardsDataBase"}]},
  {"name": "Road", "components": [{"type": "TestRoad"}]},
  {"name": "BathDoor", "components": [{"type": "Door", "doorName": "bath", "_doorState": 1}]},
  {"name": "BedDoor", "components": [{"type": "Door", "doorName": "bed", "_doorState": 0}]},
  {"name": "Basket"}, {"name": "Shelf"},
  {"name": "Areas", "components": [{"type": "POIAreas", "areas": [{"name": "bath", "list": ["Basket"]}, {"name": "bed", "list": ["Shelf"]}]}]},
  {"name": "Rooms", "components": [{"type": "DoorsManager", "settings": [
    {"door": "BathDoor", "rewardId": "key_bath", "areaName": "bath"}, {"door": "BedDoor", "rewardId": "key_bed", "areaName": "bed"}]}]}]})";

}  // namespace

TEST(DoorsManager, KeysOpenDoorsAndBringTheRoomsToLife) {
    GameWorld world(ROOMS);
    const Ref<TestRoad> road = world.Find<TestRoad>();
    // Describes both doors and then the visible furniture in one string, so each comparison also
    // proves that nothing else has changed.
    const auto look = [&] {
        std::string all;
        for (const char* name : {"BathDoor", "BedDoor"}) {
            const Ref<Door> door = world.Find<Door>(name);
            all += std::string(door->IsDisabled() ? "locked" : "free") + (door->isOpened() ? " open, " : " shut, ");
        }
        return all + (world.Find("Basket")->ActiveSelf() ? "basket " : "") +
               (world.Find("Shelf")->ActiveSelf() ? "shelf " : "");
    };
    // The manager gets two frames to set the doors up. The bath door is stored as open, but
    // without its key it has to end up locked and shut.
    world.Frames(2);
    EXPECT_EQ(look(), "locked shut, locked shut, ") << "one stood open";
    road->hearts = 11;
    road->onNewMarkReached();
    EXPECT_EQ(look(), "free open, locked shut, basket ") << "exactly the hearts of its key";
    // Shuts the unlocked bath door again. The next mark, at 60 hearts, opens it once more together
    // with the bedroom.
    world.Find<Door>("BathDoor")->SetState(0);
    road->hearts = 60;
    road->onNewMarkReached();
    EXPECT_EQ(look(), "free open, free open, basket shelf ");
}

TEST(DoorsManager, ADoorOpenedWithoutItsKeyStaysOpenWhenTheNextKeyComes) {
    GameWorld world(ROOMS);
    world.Frames(2);
    const Ref<Door> bed = world.Find<Door>("BedDoor");
    EXPECT_TRUE(world.Find<DoorsManager>()->Open(bed));
    // With 11 hearts only the bath key is reached. The bedroom door would be locked at that score,
    // as the test above shows, so it must be remembered that it was opened directly.
    world.Find<TestRoad>()->hearts = 11;
    world.Find<TestRoad>()->onNewMarkReached();
    EXPECT_FALSE(bed->IsDisabled());
    EXPECT_TRUE(bed->isOpened());
}
