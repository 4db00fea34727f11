/*
 * Checks how many wishes the manager lets run at once, how fast they follow each other, and what
 * happens when one ends, is interrupted or gives way. Each test builds a fresh WishWorld, lets
 * game time run and looks at the pets' wishes. Active wishes and scheduled ones are different
 * counts: a scheduled wish may still wait for its pet to arrive.
 */
#include "game/Wishes/WishesManager.h"

#include <gtest/gtest.h>

#include "game/Doors/Door.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Pets/Pet.h"
#include "game/Pets/PetAI.h"
#include "game/Wishes/WishBehaviour.h"
#include "tests/game/GameWorld.h"
#include "tests/game/TestPaws.h"
#include "tests/game/Wishes/WishWorld.h"

// Each class is registered with its direct base, so the three variants come under
// TestWishBehaviour and through it under WishBehaviour.
REGISTER(TestWishBehaviour, WishBehaviour)
REGISTER(OtherTestWishBehaviour, TestWishBehaviour)
REGISTER(ThirdTestWishBehaviour, TestWishBehaviour)
REGISTER(FourthTestWishBehaviour, TestWishBehaviour)

TEST(WishesManager, WishesComeInABatchAndPauseUntilTwoAreFulfilled) {
    WishWorld world;
    world.Run(1.2);
    EXPECT_EQ(world.Active(), 1);
    // Only 14 seconds have gone by since the last check, less than one interval, so the second
    // wish must not be there yet.
    world.Run(14);
    EXPECT_EQ(world.Active(), 1) << "one every fifteen seconds";
    // With starts about fifteen seconds apart from roughly second 1, a fourth wish would be due
    // near second 46. This run ends at 55.2, so a count of three shows a limit and not a delay.
    world.Run(40);
    EXPECT_EQ(world.Active(), 3) << "no fourth while three wait";
    world.Fulfil();
    // Forty seconds are longer than two intervals, so the manager is really waiting for the second
    // fulfilment.
    world.Run(40);
    EXPECT_EQ(world.Active(), 2) << "one of the batch has finished, two must";
    world.Fulfil();
    // One wish of the old batch still runs, and two new ones join it.
    world.Run(40);
    EXPECT_EQ(world.Active(), 3);
}

TEST(WishesManager, EveryWayAWishCanEndLetsTheNextOneCome) {
    // Each row ends a wish in its own way. `end` is a plain function pointer, so the lambdas
    // cannot capture anything and get the world and the wish as arguments.
    struct Row {
        const char* name;
        void (*end)(WishWorld& world, Ref<Wish> wish);
    };
    const Row rows[] = {
        {"fulfilled", [](WishWorld& world, Ref<Wish>) { world.Fulfil(); }},
        {"withdrawn",
         [](WishWorld& world, Ref<Wish> wish) { world.manager->WishIsNotValid(wish->Behaviour, true, true); }},
        {"ends unfulfilled", [](WishWorld&, Ref<Wish> wish) { wish->Behaviour->Done(); }},
        {"pet switched off", [](WishWorld&, Ref<Wish> wish) { wish->GetEntity().SetActive(false); }},
        {"pet gone for good", [](WishWorld&, Ref<Wish> wish) { Destroy(wish->EntityRef()); }},
        {"taken in hand when fulfilled",
         [](WishWorld& world, Ref<Wish> wish) {
             // The pet is taken up after the fulfilment but before the hearts are claimed. No
             // frame passes between the three calls.
             wish->Behaviour->Satisfied();
             wish->Behaviour->OnHands(nullptr);
             Events<GameEvents>::Invoke(GameEvents::OnScoresClaimed, Ref<WishBox>());
             (void)world;
         }},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        // A fresh world keeps the rows apart. Five pets are enough even if each of the two endings
        // costs a pet: three remain for the three wishes expected below.
        WishWorld world(5);
        ASSERT_TRUE(world.RunUntil(60, [&] { return world.Active() == 3; }));
        const Ref<Wish> first = world.FirstActive();
        row.end(world, first);
        // Lets the first ending take effect before FirstActive looks for the second wish. Two have
        // to end, since one alone does not open the batch again.
        world.Frames(3);
        row.end(world, world.FirstActive());
        EXPECT_TRUE(world.RunUntil(60, [&] { return world.Active() == 3; }));
        // The Ref turns false when its target is destroyed, so this shows that the wish object is
        // gone and not merely idle.
        EXPECT_FALSE(first);
    }
}

TEST(WishesManager, APetInThePawsHasItsTurnToo) {
    WishWorld world(2);
    TestPaws paws;
    const Ref<Pet> carried = world.Find<Pet>("Pet0");
    // Setting the holder directly makes the pet count as carried without playing the pick-up.
    carried->Get<Item>()->holder = Ref<IItemHolder>(&paws);
    // Waits for a scheduled wish and not for an active one, because a carried pet cannot walk to
    // its point.
    ASSERT_TRUE(world.RunUntil(5, [&] { return world.manager->NumScheduledWishes() == 1; }));
    EXPECT_TRUE(world.manager->HasWish(carried)) << "it goes there when it is set down";
}

TEST(WishesManager, CarriedPetComesBackToItsWishWithoutASecondActivation) {
    WishWorld world(1);
    int activations = 0;
    // Listens from before the first wish, so the one real activation is counted, and a second one
    // on the return would show as 2.
    Events<WishEvents>::AddListener(WishEvents::OnWishActivated, Callback<>(nullptr, [&] { ++activations; }));
    ASSERT_TRUE(world.RunUntil(5, [&] { return world.Active() == 1; }));
    const Ref<Wish> wish = world.FirstActive();
    wish->Behaviour->OnHands(nullptr);
    // Being picked up stops the wish at once, without a frame in between, but the wish itself
    // stays with the pet.
    EXPECT_EQ(world.Active(), 0);
    EXPECT_TRUE(world.RunUntil(5, [&] { return world.Active() == 1; }));
    EXPECT_EQ(world.FirstActive(), wish);
    EXPECT_EQ(activations, 1);
}

TEST(WishesManager, AskedWishTakesThePlaceOfOneThatNobodyHasSeen) {
    WishWorld world(3);
    world.RunUntil(60, [&] { return world.Active() == 2; });
    Ref<Wish> kind;
    Ref<WishBehaviour> running;
    // Looks for a kind that is not scheduled. There are four kinds for three pets, so one is left
    // over. `running` is only there for the call and is not read afterwards.
    for (const Ref<Wish>& one : world.manager->Wishes())
        if (!world.manager->IsWishScheduled(one, running)) kind = one;
    EXPECT_TRUE(world.manager->ScheduleWish(kind, world.Find<Pet>("Pet2"), false));
    // The last argument is true here, which gets a wish past a full batch in the next test. It
    // does not help against the same kind running twice, not even for another pet.
    EXPECT_FALSE(world.manager->ScheduleWish(kind, world.Find<Pet>("Pet1"), true)) << "the same wish runs already";
    // Still three, so the asked wish has replaced another one and was not added to them.
    EXPECT_EQ(world.manager->NumScheduledWishes(), 3);
}

TEST(WishesManager, WishesThatThingsPlaceRunBesideTheBatch) {
    WishWorld world(4);
    ASSERT_TRUE(world.RunUntil(60, [&] { return world.Active() == 3; }));
    // Three of the four pets are busy, so the list of free ones has a front.
    const Ref<Character> idle = world.manager->GetFreeCharacters(false).front();
    Ref<Wish> kind;
    Ref<WishBehaviour> running;
    for (const Ref<Wish>& one : world.manager->Wishes())
        if (!world.manager->IsWishScheduled(one, running)) kind = one;
    EXPECT_FALSE(world.manager->ScheduleWish(kind, idle, false)) << "the batch is full";
    // With true as last argument the wish is taken although the batch is full; the same call with
    // false was refused just before.
    const Ref<WishBehaviour> placed = world.manager->ScheduleWish(kind, idle, true);
    ASSERT_TRUE(placed);
    ASSERT_TRUE(world.RunUntil(5, [&] { return world.Active() == 4; }));
    // Four are active but three are counted: the placed wish stands outside the batch.
    EXPECT_EQ(world.manager->NumScheduledWishes(), 3);
    placed->Satisfied();
    // `placed` turns false when the behaviour is destroyed. No OnScoresClaimed is sent in this
    // test, so the end must not wait for one.
    ASSERT_TRUE(world.RunUntil(5, [&] { return !placed; }));
    EXPECT_EQ(world.manager->NumScheduledWishes(), 3) << "no hearts wait for it";
    world.Run(40);
    EXPECT_EQ(world.Active(), 3) << "its end makes no place for another one";
}

TEST(WishesManager, ClosedDoorOnTheWayBecomesTheWish) {
    WishWorld world(1);
    const Ref<Door> door = Entity::New("Door")->Add<Door>();
    door->doorName = "music";
    // State 0 is the closed door of this test. State 1, set at the end, lets the wish come to its
    // end.
    door->SetStateForce(0);
    const Ref<DoorTrigger> trigger = door->GetEntity().Add<DoorTrigger>();
    trigger->door = door;
    const Ref<Pet> pet = world.Find<Pet>("Pet0");
    ASSERT_TRUE(world.RunUntil(5, [&] { return world.manager->HasWish(pet); }));
    const Ref<Wish> before = world.manager->CharactersList().front().currentWish;

    // WishForOpenDoor is given no door, so the one in question has to be known from the pet's own
    // condition.
    pet->Get<PetAI>()->Condition()->currentDoor = trigger;
    world.manager->WishForOpenDoor(pet, true);
    world.manager->WishForOpenDoor(pet, false);
    world.Frames(2);
    EXPECT_FALSE(before) << "it gave way";

    // The pet has come to the other side of the door by another way.
    const Ref<Wish> first = world.manager->CharactersList().front().currentWish;
    // A call with true replaces the present wish, even if that is a door wish already; a call with
    // false leaves a door wish alone. So `first` is gone two frames later, while `anew` lives
    // through the second call.
    world.manager->WishForOpenDoor(pet, true);
    const Ref<Wish> anew = world.manager->CharactersList().front().currentWish;
    world.manager->WishForOpenDoor(pet, false);
    world.Frames(2);
    EXPECT_FALSE(first);
    EXPECT_TRUE(anew) << "once, not in every frame at the door";
    pet->Get<PetAI>()->Condition()->path.clear();  // it has walked to the door
    ASSERT_TRUE(world.RunUntil(5, [&] { return world.Active() == 1; }));
    EXPECT_EQ(world.FirstActive()->Behaviour->wishId, "OpenDoorWish");
    EXPECT_EQ(world.FirstActive()->Behaviour->icon, "room:music") << "the bubble shows this door and no other";
    EXPECT_EQ(world.manager->NumScheduledWishes(), 1);

    door->SetStateForce(1);
    EXPECT_TRUE(world.RunUntil(10, [&] { return !world.manager->HasWish(pet); }));
    // Once the wish is over, no entity of this name may be left in the scene.
    EXPECT_FALSE(world.Find("WaitDoorPoi"));
}
