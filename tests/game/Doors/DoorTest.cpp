#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "engine/render/ModelNode.h"
#include "engine/render/ModelRenderer.h"
#include "game/Doors/Openers.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "tests/game/GameWorld.h"
#include "tests/game/TestPaws.h"

namespace {

const char* const DOOR = R"({"entities": [
  {"name": "Door", "components": [{"type": "Door", "doorName": "test", "_doorState": 0, "_doors": [{"_pivot": "./Leaf"}], "waitPoints": ["Near", "Far", "Behind"]}],
   "children": [{"name": "Leaf"}]},
  {"name": "Near", "position": [0, 0, 1]}, {"name": "Far", "position": [0, 0, 2]}, {"name": "Behind", "position": [0, 0, -1]},
  {"name": "Cat", "position": [0, 0, 1.2]}]})";

struct DoorVisitor : TestPaws {
    int refused = 0;
    void Refused(Ref<LockableObject>) { ++refused; }
};

}  // namespace

TEST(Door, OpensAwayFromThePlayerAndRemembersIt) {
    GameWorld world(DOOR);
    const Ref<Door> door = world.Find<Door>("Door");
    DoorVisitor player;
    player.body = world.Find("Cat");
    door->InterfaceApplyItem::IsAppropriateItem(nullptr);
    static_cast<IInterfaceApplyItem&>(*door).Apply(nullptr, &player);
    EXPECT_EQ(door->GetState(), -1) << "the player stands in front";
    world.Run(1);
    EXPECT_NEAR(world.Find("Leaf")->LocalEuler().y, -100, 1);
    EXPECT_EQ(SaveHolder::SaveService()->GetInt("DoorStatetest", 5), -1);
    static_cast<IInterfaceApplyItem&>(*door).Apply(nullptr, &player);
    EXPECT_FALSE(door->isOpened());
    player.body->SetPosition({0, 0, -1});
    static_cast<IInterfaceApplyItem&>(*door).Apply(nullptr, &player);
    EXPECT_EQ(door->GetState(), 1);
}

TEST(Door, ALockedOneOnlyTellsThatItWasTried) {
    GameWorld world(DOOR);
    const Ref<Door> door = world.Find<Door>("Door");
    DoorVisitor player;
    player.body = world.Find("Cat");
    Events<GameEvents>::AddListener(GameEvents::OnDisabledDoorTry, &player, &DoorVisitor::Refused);
    door->Disable(true);
    static_cast<IInterfaceApplyItem&>(*door).Apply(nullptr, &player);
    door->Switch(FORWARD);
    EXPECT_EQ(player.refused, 1);
    EXPECT_FALSE(door->isOpened());
    door->SetStateForce(4);
    EXPECT_EQ(door->GetState(), 1);
}

TEST(Door, OneThatWasNeverSeenKeepsItsStateUnderItsName) {
    GameWorld world(R"({"entities": [{"name": "Guests", "active": false,
        "components": [{"type": "Door", "doorName": "guests"}]}]})");
    world.Find("Guests")->Get<Door>()->SetStateForce(1);
    EXPECT_EQ(SaveHolder::SaveService()->GetInt("DoorStateguests", 0), 1);
}

TEST(Door, HandsOutTheNearestFreeSpotOnTheWaitersSide) {
    GameWorld world(DOOR);
    const Ref<Door> door = world.Find<Door>("Door");
    const Ref<Entity> cat = world.Find("Cat");
    EXPECT_EQ(door->GetWaitPoint(cat)->name, "Near");
    EXPECT_EQ(door->GetWaitPoint(cat)->name, "Far");
    door->FreeWaitPoint(world.Find("Near"));
    EXPECT_EQ(door->GetWaitPoint(cat)->name, "Near");
}

TEST(AutoOpener, ClosesWhenItsVisitorWasCarriedAway) {
    GameWorld world(R"({"entities": [
      {"name": "Door", "components": [{"type": "Door", "_doorState": 0}, {"type": "AutoOpener", "door": ".@Door", "trigger1": "Front@BoxCollider", "trigger2": "Back@BoxCollider"}]},
      {"name": "Front", "position": [0, 0, 1], "components": [{"type": "BoxCollider", "isTrigger": true}, {"type": "TriggerContactRelay"}]},
      {"name": "Back", "position": [0, 0, -1], "components": [{"type": "BoxCollider", "isTrigger": true}, {"type": "TriggerContactRelay"}]},
      {"name": "Pet", "position": [5, 0, 1], "layer": "Pets", "components": [{"type": "CharacterBody", "radius": 0.1, "height": 0.3}]}]})");
    const Ref<Door> door = world.Find<Door>("Door");
    world.Run(0.2);
    EXPECT_FALSE(door->isOpened());
    world.Find("Pet")->SetPosition({0, 0, 1});
    world.Run(0.2);
    EXPECT_EQ(door->GetState(), -1);
    world.Find("Pet")->SetActive(false);
    world.Run(0.2);
    EXPECT_FALSE(door->isOpened());
}

TEST(AutoOpener, SwingsTheCatFlapOfTheLockedFrontDoor) {
    GameWorld world(R"({"entities": [{"expand": "WorldPlan", "file": "world/house.json"},
        {"template": "player/Player"}]})");
    const Ref<Entity> player = world.Find("Player"),
                      flap = world.Find("door-park")->GetInChildren<ModelNode>()->EntityRef();
    const auto turnAt = [&](Vec3 place) {
        player->SetPosition(place);
        world.Run(1.5);
        return flap->LocalEuler().x;
    };
    EXPECT_NEAR(turnAt({13.6f, 0.02f, 9}), 0, 0.3f);
    EXPECT_GT(turnAt({13.6f, 0.02f, 7}), 2);
    EXPECT_NEAR(turnAt({13.6f, 0.02f, 9}), 0, 0.3f);
}

TEST(Door, OfTheHouseStopsThePlayerUntilItIsUnlockedAndOpened) {
    for (const float from : {14.1f, 16.1f}) {  // from the hall, from the bath
        SCOPED_TRACE(from);
        const float way = from < 15 ? 1.0f : -1.0f;
        GameWorld world(R"({"entities": [{"expand": "WorldPlan", "file": "world/house.json"},
            {"template": "player/Player"}]})");
        Input::Reset();
        const Ref<Entity> player = world.Find("Player");
        const Ref<Door> door = world.Find<Door>("door-bath");
        player->SetPosition({from, 0.02f, 7.1f});
        player->SetRotation(LookRotation({way, 0, 0}));
        Input::SetStick("Movement", {0, 1});
        world.Run(1);
        EXPECT_LT((player->Position().x - 15.1f) * way, -0.2f) << "locked";

        Input::SetStick("Movement", {0, 0});
        door->Disable(false);
        static_cast<IInterfaceApplyItem&>(*door).Apply(nullptr, player->Get<IItemHolder>().Get());
        world.Run(1);
        const Vec3 edge = door->Doors()[0].Pivot()->PointToWorld({0.9f, 0, 0});
        EXPECT_GT((edge.x - 15.1f) * way, 0.7f) << "it swings away from the player";
        Input::SetStick("Movement", {0, 1});
        world.Run(1);
        EXPECT_GT((player->Position().x - 15.1f) * way, 0.5f) << "and lets him through";
        Input::Reset();
        const Ref<Entity> leaf = door->Doors()[0].Pivot();
        EXPECT_FALSE(IsInSight(leaf->PointToWorld({0.45f, 1, 0.6f}), leaf->PointToWorld({0.45f, 1, -0.6f})))
            << "the open leaf hides who is behind it";
        const Vec3 middle = leaf->PointToWorld({0.45f, 0, 0});
        player->SetPosition({middle.x, 0.02f, middle.z});
        world.Run(0.1);
        EXPECT_GT(door->Get<ModelRenderer>()->GetFloat("_Transparency"), 0.5f) << "the eye is in its leaf";
        EXPECT_FALSE(door->Active()) << "nobody would see that a click means it";
    }
}

TEST(Door, OfTheHouseKeepsNobodyInANicheBehindItsOpenLeaf) {
    GameWorld world(R"({"entities": [{"expand": "WorldPlan", "file": "world/house.json"},
        {"template": "player/Player"}]})");
    Input::Reset();
    const Ref<Entity> player = world.Find("Player");
    for (const char* name : {"door-bath", "door-music", "door-bed", "door-yard"})
        for (const float side : {-1.0f, 1.0f}) {
            SCOPED_TRACE(std::string(name) + (side < 0 ? " from the front" : " from behind"));
            const Ref<Door> door = world.Find<Door>(name);
            door->Disable(false);
            door->SetStateForce(int(side));  // towards the player
            const Entity& frame = door->GetEntity();
            const float past = frame.PointToLocal(door->Doors()[0].Pivot()->Position()).x < 0 ? -1.0f : 1.0f;

            const Vec3 start = frame.PointToWorld({past * 0.75f, 0, side * 1.3f});
            player->SetPosition({start.x, 0.02f, start.z});
            player->SetRotation(LookRotation(frame.Rotation() * Vec3(past * 0.3f, 0, -side)));
            Input::SetStick("Movement", {0, 1});
            world.Run(2.5);
            Input::SetStick("Movement", {0, 0});
            const Vec3 end = frame.PointToLocal(player->Position());
            const Vec3 beforeLeaf = door->Doors()[0].Pivot()->PointToLocal(player->Position());
            EXPECT_TRUE(end.z * side < 0 || std::abs(beforeLeaf.z) > 0.4f)
                << "stands " << std::abs(beforeLeaf.z) << " m behind the leaf";
        }
    Input::Reset();
}
