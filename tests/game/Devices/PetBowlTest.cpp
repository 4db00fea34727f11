#include <gtest/gtest.h>

#include "game/Devices/PetBowl.h"
#include "game/Devices/PetTray.h"
#include "game/Devices/ServingItems.h"
#include "tests/game/GameWorld.h"
#include "tests/game/TestPaws.h"

namespace {

const char* const DEVICES = R"({"entities": [
  {"name": "Bowl", "components": [{"type": "PetBowl", "deviceID": "TestFeeder", "food": "./Food", "foodInDevice": "./Level", "devicePurchased": "./Bought", "indLevel": "./Gauge"}],
   "children": [{"name": "Food", "active": false}, {"name": "Level"}, {"name": "Gauge"}, {"name": "Bought", "children": [{"name": "Food", "active": false}]}]},
  {"name": "Tray", "components": [{"type": "PetTray", "deviceID": "TestTray", "poo": "./Poo", "devicePurchased": "./Bought"}],
   "children": [{"name": "Poo"}, {"name": "Bought", "children": [{"name": "Poo", "active": false}]}]},
  {"name": "Drinker", "components": [{"type": "PetWaterBowl", "deviceID": "TestDrinker", "water": "./Water", "devicePurchased": "./Bought"}],
   "children": [{"name": "Water", "active": false}, {"name": "Bought"}]},
  {"name": "Bottle", "components": [{"type": "WaterBottle"}]}, {"name": "Bag", "components": [{"type": "PetFood"}]}, {"name": "Scoop", "components": [{"type": "Scoop"}]}, {"name": "Other", "components": [{"type": "Item"}]}]})";

struct BusyPaws : TestPaws {
    BusyPaws() { animates = true; }
};

}  // namespace

TEST(PetBowl, IsReadyOnlyWhenThePourWasFinished) {
    GameWorld world(DEVICES);
    world.Frames(1);
    const Ref<PetBowl> bowl = world.Find<PetBowl>("Bowl");
    const Ref<Item> bag = world.Find<Item>("Bag");
    BusyPaws paws;
    EXPECT_FALSE(bowl->CanApply(world.Find<Item>("Other")));
    ASSERT_TRUE(bowl->CanApply(bag));
    bowl->StartInteraction(bag, &paws);
    EXPECT_TRUE(bowl->food->ActiveSelf());
    world.Frames(5);
    paws.animates = false;  // the player stops filling the bowl
    world.Frames(5);
    EXPECT_FALSE(bowl->food->ActiveSelf()) << "no meal came of it, so the bowl takes the next one";

    paws.animates = true;
    bowl->StartInteraction(bag, &paws);
    bowl->Apply(bag, &paws);
    paws.animates = false;
    world.Frames(5);
    EXPECT_TRUE(bowl->TryGetReady());
    EXPECT_FALSE(bowl->CanApply(bag));
    EXPECT_EQ(bowl->WhyNot(bag), "UI/full") << "the food is right";
    EXPECT_EQ(bowl->WhyNot(world.Find<Item>("Other")), "UI/refusal");
    bowl->StartEating();
    EXPECT_FALSE(bowl->IsReady());
}

TEST(PetBowl, AFullOneIsRefusedWithoutPouring) {
    GameWorld world(DEVICES);
    world.Frames(1);
    const Ref<PetWaterBowl> bowl = world.Find<PetWaterBowl>("Drinker");
    const Ref<WaterBottle> bottle = world.Find<WaterBottle>("Bottle");
    bowl->water->SetActive(true);
    BusyPaws paws;
    bowl->StartInteraction(bottle, &paws);
    EXPECT_FALSE(bottle->withWater()) << "nothing runs out, and the player's view stays free";
}

TEST(PetBowl, FoodSinksWhileItIsEatenAndTheNextServingIsWhole) {
    GameWorld world(DEVICES);
    world.Frames(1);
    const Ref<PetBowl> bowl = world.Find<PetBowl>("Bowl");
    const Ref<Item> bag = world.Find<Item>("Bag");
    BusyPaws paws;
    const auto serve = [&] {
        bowl->StartInteraction(bag, &paws);
        bowl->Apply(bag, &paws);
    };
    serve();
    const int first = bowl->StartEating();
    world.Run(2.2);
    EXPECT_TRUE(bowl->food->ActiveSelf());
    EXPECT_LT(bowl->food->LocalScale().y, 0.7f);
    bowl->HideServing(first);  // the pet was called away
    serve();
    world.Run(3);
    EXPECT_TRUE(bowl->food->ActiveSelf()) << "the first meal's end is not the second one's";
    EXPECT_FLOAT_EQ(bowl->food->LocalScale().y, 1);
    bowl->StartEating();
    bowl->HideServing(first);  // the first pet ends its wish only now, while another pet is eating already
    EXPECT_TRUE(bowl->food->ActiveSelf());
}

TEST(PetBowl, AnAutomaticOneServesFromItsChargesAndRemembersThem) {
    GameWorld world(DEVICES);
    const Ref<PetBowl> bowl = world.Find<PetBowl>("Bowl");
    const Ref<Item> bag = world.Find<Item>("Bag");
    bowl->deviceID = "BoughtFeeder";  // a name of its own, because bought devices stay bought in later tests
    AutomatedDevice::Activate(bowl->deviceID);
    world.Run(0.7);
    ASSERT_TRUE(bowl->IsAutomatedMode());
    EXPECT_FALSE(bowl->TryGetReady()) << "nothing is in it";
    bowl->OnFocusGet();
    EXPECT_FALSE(bowl->indLevel->ActiveSelf());
    bowl->StartInteraction(bag, nullptr);
    world.Run(1.2);
    EXPECT_TRUE(bowl->indLevel->ActiveSelf()) << "filled while the player looks at it";
    EXPECT_EQ(bowl->ChargesLeft(), 4) << "the first serving came out at once";
    EXPECT_TRUE(bowl->devicePurchased->FindChild("Food")->Active() && !bowl->food->Active())
        << "in the look that is shown";
    bowl->SetChargesLeft(1);
    bowl->TryGetReady();
    world.Frames(2);
    ASSERT_TRUE(bowl->IsReady() || (world.Run(1.2), bowl->TryGetReady(), world.Frames(2), bowl->IsReady()));
    const int meal = bowl->StartEating();
    world.Run(9);
    EXPECT_EQ(bowl->ChargesLeft(), 0);
    bowl->HideServing(meal);  // the pet leaves only now
    EXPECT_TRUE(bowl->devicePurchased->FindChild("Food")->Active()) << "the next serving is not this pet's";
    bowl->TryGetReady();
    world.Run(1.2);
    bowl->TryGetReady();
    world.Frames(2);
    EXPECT_TRUE(bowl->IsReady()) << "the serving made with the last charge may still be taken";
    bowl->SetChargesLeft(3);
    bowl->SetAutomatedMode(true);
    EXPECT_EQ(bowl->ChargesLeft(), 3) << "read back at the next start";
}

TEST(PetBowl, AnAutomaticOneThatWasFilledAfterAMealNeedsNoServingOfItsOwn) {
    GameWorld world(DEVICES);
    const Ref<PetBowl> bowl = world.Find<PetBowl>("Bowl");
    bowl->deviceID = "FilledFeeder";  // a name of its own, because bought devices stay bought in later tests
    AutomatedDevice::Activate(bowl->deviceID);
    world.Run(0.7);
    bowl->StartInteraction(world.Find<Item>("Bag"), nullptr);
    world.Run(1.2);
    bowl->StartEating();
    world.Run(4);
    bowl->StartInteraction(world.Find<Item>("Bag"), nullptr);
    world.Run(1.2);
    ASSERT_EQ(bowl->ChargesLeft(), 4) << "one is served already";
    world.Run(5);
    EXPECT_EQ(bowl->ChargesLeft(), 4);
}

TEST(PetTray, ACleanTrayIsReadyAgainWhenThePetWasCalledAway) {
    GameWorld world(DEVICES);
    const Ref<PetTray> tray = world.Find<PetTray>("Tray");
    EXPECT_FALSE(tray->TryGetReady());
    tray->RemovePoopByPlayer();
    EXPECT_TRUE(tray->TryGetReady());
    tray->StartFillUp();
    tray->SetFree();
    EXPECT_TRUE(tray->TryGetReady());
    tray->StartFillUp();
    tray->FillUp();
    tray->SetFree();
    EXPECT_FALSE(tray->TryGetReady());
}

TEST(PetTray, AnAutomaticOneCleansItselfOnceAfterItsRefill) {
    GameWorld world(DEVICES);
    const Ref<PetTray> tray = world.Find<PetTray>("Tray");
    const Ref<Item> scoop = world.Find<Item>("Scoop");
    tray->deviceID = "BoughtTray";  // a name of its own, because bought devices stay bought in later tests
    AutomatedDevice::Activate(tray->deviceID);
    world.Run(0.7);
    ASSERT_TRUE(tray->IsAutomatedMode() && tray->IsPooActive()) << "as dirty as before it was bought";
    ASSERT_TRUE(tray->CanApply(scoop));
    tray->StartInteraction(scoop, nullptr);
    tray->SetFree();  // the pet leaves while the lid is open
    EXPECT_EQ(tray->ChargesLeft(), 5);
    world.Run(1.2);
    EXPECT_EQ(tray->ChargesLeft(), 4);
    EXPECT_FALSE(tray->CanApply(scoop)) << "busy";
    world.Run(1);
    EXPECT_FALSE(tray->IsPooActive() || tray->TryGetReady());
    world.Run(7);
    tray->TryGetReady();
    world.Frames(2);
    EXPECT_TRUE(tray->TryGetReady());
    EXPECT_EQ(tray->ChargesLeft(), 4);
    EXPECT_TRUE(tray->CanApply(scoop)) << "not full";
}
