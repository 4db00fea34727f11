#include <gtest/gtest.h>

#include "game/Care/Appliances.h"
#include "game/Care/CareItems.h"
#include "game/Care/SaunaBench.h"
#include "tests/game/GameWorld.h"
#include "tests/game/Hands/PawsWorld.h"
#include "tests/game/TestPaws.h"

TEST(Appliances, SwitchThemselvesOffAndCanBeSwitchedOffEarlier) {
    GameWorld world(R"({"entities": [
      {"name": "Tap", "components": [{"type": "WaterSwitch", "water": "./Water"}], "children": [{"name": "Water", "active": false}]},
      {"name": "Dryer", "components": [{"type": "Dryer"}]}, {"name": "Heater", "components": [{"type": "Heater"}]}, {"name": "Brush", "components": [{"type": "Hairbrush"}]}]})");
    const Ref<WaterSwitch> tap = world.Find<WaterSwitch>("Tap");
    const Ref<Dryer> dryer = world.Find<Dryer>("Dryer");
    const Ref<Heater> heater = world.Find<Heater>("Heater");
    EXPECT_FALSE(tap->CanInteract(world.Find<Item>("Brush"))) << "for empty paws only";
    tap->Apply(nullptr, nullptr);
    heater->Apply(nullptr, nullptr);
    dryer->Apply(nullptr, nullptr);
    dryer->Apply(nullptr, nullptr);
    world.Run(1);
    EXPECT_TRUE(tap->IsOn() && heater->IsOn() && dryer->IsOn() && tap->water->Active());
    tap->Apply(nullptr, nullptr);
    EXPECT_FALSE(tap->IsOn());
    world.Run(2.5);
    EXPECT_FALSE(dryer->IsOn());
    EXPECT_TRUE(heater->IsOn());
    world.Run(7);
    EXPECT_FALSE(heater->IsOn());
}

TEST(Scoop, PutsItsBagBackWhenItIsDroppedHalfWay) {
    GameWorld world(R"({"entities": [{"name": "Scoop",
      "components": [{"type": "Scoop", "poop": "./Poop", "bag": "./Bag@Item", "tray": "Tray"}],
      "children": [{"name": "Poop", "active": false}, {"name": "Bag", "active": false, "components": [{"type": "Item"}]}]},
      {"name": "Tray", "components": [{"type": "PetTray", "poo": "./Poo"}], "children": [{"name": "Poo"}]}]})");
    world.Frames(1);
    const Ref<Scoop> scoop = world.Find<Scoop>("Scoop");
    scoop->OnAnimationEvent("TakePoop");
    EXPECT_TRUE(scoop->tray->TryGetReady());
    scoop->OnAnimationEvent("TakeBag");
    EXPECT_TRUE(scoop->poop->ActiveSelf() && scoop->bag->GetEntity().ActiveSelf());
    scoop->Dropped(Vec3(0));
    EXPECT_FALSE(scoop->poop->ActiveSelf() || scoop->bag->GetEntity().ActiveSelf());
}

TEST(Scoop, HasABagOfTheSameSizeEveryTime) {
    PawsWorld world;
    const Ref<Entity> thing = Entity::New("Scoop");
    const Ref<Scoop> scoop = thing->Add<Scoop>();
    scoop->sizeInHands = 0.6f;
    scoop->bag = Entity::New("Bag", thing)->Add<Item>();
    world.paws->Take(scoop);
    for (int use = 0; use < 3; ++use) {
        scoop->OnAnimationEvent("TakeBag");
        EXPECT_TRUE(scoop->bag->GetEntity().IsBelow(world.paws->GetEntity()) &&
                    !scoop->bag->GetEntity().IsBelow(*thing));
        EXPECT_NEAR(scoop->bag->GetEntity().Scale().x, 0.6f, 1e-3) << "use " << use;
        scoop->OnAnimationEvent("RemoveBag");
    }
}

TEST(SaunaBench, TakesAPetOutOfThePaws) {
    TestPaws paws;
    GameWorld world(R"({"entities": [
      {"name": "Bench", "components": [{"type": "SaunaBench", "_sitFrostPenguinPoint": "./Seat"}], "children": [{"name": "Seat", "position": [1, 0.45, 0]}]},
      {"name": "Cat", "components": [{"type": "Item", "_interactiveItemType": "Pet"}]}, {"name": "Brush", "components": [{"type": "Hairbrush"}]}]})");
    const Ref<SaunaBench> bench = world.Find<SaunaBench>("Bench");
    EXPECT_FALSE(bench->CanApply(world.Find<Item>("Brush")) || bench->CanApply(nullptr));
    paws.held = world.Find<Item>("Cat");
    bench->Apply(paws.held, &paws);
    EXPECT_FALSE(paws.held);
    EXPECT_NEAR(glm::distance(world.Find("Cat")->Position(), Vec3(1, 0.45f, 0)), 0, 1e-4);
}
