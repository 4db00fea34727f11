/*
 * Checks what a pet does when its way leads through the shut door to the yard: it waits at one of
 * the places on its own side, gives up after a while, and passes once the door is open. YardDoor
 * sets up the house and sends the pet out at once. The other tests carry the pet off, switch it
 * off or drop it on its way, and check that the wait follows the place where it is now.
 */
#include <gtest/gtest.h>

#include "game/Doors/Door.h"
#include "game/Pets/PetAI.h"
#include "game/Pets/PetsManager.h"
#include "game/PointsOfInterest/PointGroups.h"
#include "game/Wishes/WishBehaviour.h"
#include "game/Wishes/WishesManager.h"
#include "tests/game/GameWorld.h"

namespace {

/// The yard is open to the pets, its door is shut, and the pet wants to go there.
struct YardDoor : GameWorld {
    explicit YardDoor(const std::string& more = "")
        : GameWorld(R"({"entities": [{"expand": "WorldPlan", "file": "world/house.json"})" + more + "]}"),
          door(Find<Door>("door-yard")) {
        // The plain house is used without a WishesManager; only a test that adds one through more
        // needs it initialized, and this has to happen before the pets are loaded.
        if (!more.empty()) Initialize(*Find<WishesManager>());
        PetsManager::Instance()->defaultPets = {"name_cat1"};
        PetsManager::Instance()->LoadOpenedPets({});
        pet = PetsManager::Instance()->GetAllPets().front();
        door->Disable(false);
        POIAreas::Instance()->EnableArea("yard");
        Run(0.5);
        GoOut();
    }
    void GoOut() {
        const Ref<PointOfInterest> yard = Find<PointOfInterest>("free-yard-1");
        PetBehaviourCondition& mind = *pet->Get<PetAI>()->Condition();
        // Clears the rest the pet has had so far, so that the new goal is taken up as a fresh one.
        mind.idleTimer = 0;
        mind.SetPointOfInterest(yard, nullptr, "test", false, "Cat");
    }
    bool IsAt(const std::string& place) const {
        return glm::distance(pet->GetEntity().Position(), Find(place)->Position()) < 0.2f;
    }
    Ref<Pet> pet;
    Ref<Door> door;
};

}  // namespace

TEST(PetDoor, PetWaitsBeforeAShutDoorAndGoesThroughAnOpenOne) {
    YardDoor world;
    // The door has two places on each side and either will do.
    ASSERT_TRUE(world.RunUntil(
        30, [&] { return world.IsAt("door-yard-wait-front-1") || world.IsAt("door-yard-wait-front-2"); }));
    world.Run(2);
    EXPECT_EQ(world.pet->Get<PetAI>()->CurrentBehaviour()->Class()->shortName, "WaitDoorBehaviour");
    EXPECT_TRUE(world.RunUntil(30, [&] {
        return !world.IsAt("door-yard-wait-front-1") && !world.IsAt("door-yard-wait-front-2");
    })) << "it loses patience";

    world.door->SetState(1);
    // The pet has given up its goal by now, so opening the door is not enough and it has to be
    // sent again.
    world.GoOut();
    EXPECT_TRUE(world.RunUntil(40, [&] { return world.IsAt("free-yard-1"); }));
    EXPECT_FALSE(world.Logged("Teleporting"));
}

TEST(PetDoor, PetThatWasCarriedOffOnItsWayToTheDoorWaitsOnTheOtherSideToo) {
    YardDoor world;
    // This point shows up once the pet has met the door on its way, so the pet is moved while the
    // wait for the front side is already under way.
    ASSERT_TRUE(world.RunUntil(30, [&] { return bool(world.Find("WaitDoorPoi+yard")); }));
    world.pet->GetEntity().SetPosition(world.Find("free-yard-1")->Position());
    world.Run(0.1);
    PetBehaviourCondition& mind = *world.pet->Get<PetAI>()->Condition();
    // The goal is now indoors and the pet in the yard, so it needs the same door from the back.
    mind.SetPointOfInterest(world.Find<PointOfInterest>("free-hall-1"), nullptr, "test", false, "Cat");
    EXPECT_TRUE(
        world.RunUntil(40, [&] { return world.IsAt("door-yard-wait-back-1") || world.IsAt("door-yard-wait-back-2"); }));
    EXPECT_FALSE(world.Logged("Teleporting"));
}

TEST(PetDoor, PetThatWasSentAwayFromAShutDoorDoesNotWaitForItElsewhere) {
    YardDoor world;
    const Ref<PetAI> mind = world.pet->Get<PetAI>();
    const auto goIn = [&] {
        mind->Condition()->idleTimer = 0;
        mind->Condition()->SetPointOfInterest(world.Find<PointOfInterest>("free-hall-1"), nullptr, "test", false,
                                              "Cat");
    };
    world.pet->GetEntity().SetPosition(world.Find("free-yard-2")->Position());
    goIn();
    // The mind must already hold the door, or there would be nothing left over to forget below.
    ASSERT_TRUE(world.RunUntil(30, [&] { return bool(mind->Condition()->currentDoor); }));

    world.pet->GetEntity().SetActive(false);
    world.Run(0.2);
    // Moved while it is switched off, so the pet wakes up on the wall with no steps in between
    // that could end the wait.
    world.pet->GetEntity().SetPosition(world.Find("high-sun-3")->Position());
    world.pet->GetEntity().SetActive(true);
    world.Run(0.2);
    goIn();
    world.Run(0.2);
    EXPECT_FALSE(world.Find("WaitDoorPoi+yard")) << "up on the wall, out of reach of the door";
    // Once it has come down by itself, it has to wait at the door after all, now that it is really
    // there.
    EXPECT_TRUE(
        world.RunUntil(40, [&] { return world.IsAt("door-yard-wait-back-1") || world.IsAt("door-yard-wait-back-2"); }));
}

TEST(PetDoor, PetThatIsDroppedInACrowdBeforeAShutDoorWaitsOnTheFloor) {
    YardDoor world(R"(, {"name": "Wishes", "components": [
        {"type": "WishesManager", "openDoorWish": "template:wishes/OpenDoorWish"}]})");
    // Other pets take the places on this side.
    for (int i = 0; i < 2; ++i) world.door->GetWaitPoint(world.pet->EntityRef());
    Entity& pet = world.pet->GetEntity();
    world.Run(0.5);
    pet.SetParent(Entity::New("Paws"));  // as if the player had just picked the pet up
    // Called by hand, as the trigger would while the pet is inside it. A pet with a parent is
    // being carried and must not begin a wish, however often it is called.
    for (int i = 0; i < 2; ++i) pet.Get<PetAI>()->OnTriggerStay(*world.Find<Collider>("door-yard-trigger"));
    EXPECT_FALSE(pet.Get<WishBehaviour>());

    pet.SetParent(nullptr);
    // Let go 1.1 above the floor; it has to come down before it waits, which the height check at
    // the end confirms.
    pet.SetPosition({12.5f, 1.1f, 16.7f});
    const Ref<Item> item = pet.Get<Item>();
    item->Released();
    item->Dropped(-UP);
    ASSERT_TRUE(world.RunUntil(30, [&] {
        const Ref<WishBehaviour> wish = pet.Get<WishBehaviour>();
        // The wish may not exist yet, so the Ref is tested before it is used.
        return wish && wish->IsActive();
    }));
    EXPECT_LT(pet.Position().y, 0.1f);
    EXPECT_FALSE(world.Logged("Teleporting"));
}
