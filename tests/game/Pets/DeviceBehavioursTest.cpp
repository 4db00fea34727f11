/*
 * Checks the behaviours that a device lends to a pet: swimming, swinging, riding a board, closing
 * a door and staying at a place. Most tests use Lent, where Lend puts a behaviour on an entity of
 * its own and hands it to the pet's mind; two others use the whole house, where the pool and the
 * swing provide it. They then run the world and check that the behaviour starts, ends for the
 * right reason and leaves the pet able to go on.
 */
#include <gtest/gtest.h>

#include "game/Pets/Behaviours/DeviceBehaviours.h"
#include "game/Pets/Pet.h"
#include "game/Playground/Swing.h"
#include "tests/game/GameWorld.h"

namespace {

/// A pet that gets a behaviour from a device.
struct Lent : GameWorld {
    Lent() : GameWorld("try/pets.scene"), mind(Find<PetAI>("Marmalade")) {
        Destroy("Milkshake");
        Frames(2);
    }
    template <class T> Ref<T> Lend(const std::function<void(T&)>& prepare = [](T&) {}) const {
        const Ref<T> behaviour = Entity::New("Device")->Add<T>();
        // The fields are filled in before AddBehavior, so the mind cannot choose a behaviour that
        // lacks its exits, door or place.
        prepare(*behaviour);
        mind->AddBehavior(behaviour);
        return behaviour;
    }
    Vec3 Place() const { return mind->GetEntity().Position(); }
    Ref<PetAI> mind;
};

}  // namespace

TEST(DeviceBehaviours, PetInThePoolSwimsToTheNearestWayOut) {
    Lent world;
    const Ref<Entity> far = Entity::New("Far"), near = Entity::New("Near");
    far->SetPosition({3, 0, 3});
    // Seen from the origin Near is about 2.2 away and Far about 4.2; Far comes first in the list,
    // so taking simply the first exit would fail.
    near->SetPlace({-2, 0, -1}, LookRotation(-RIGHT));
    const Ref<SwimmPoolBehaviour> swimming = world.Lend<SwimmPoolBehaviour>([&](SwimmPoolBehaviour& pool) {
        pool.exitPoints = {far, near};
        pool.swimAnim = Assets::Load<AnimationsContainer>("pet_run");
        pool.jumpAnim = pool.petShakingAnim = Assets::Load<AnimationsContainer>("pet_stand");
    });
    // The Ref turns empty when the behaviour is destroyed, so this waits until it is gone and not
    // merely stopped.
    EXPECT_TRUE(world.RunUntil(15, [&] { return !swimming; }));
    EXPECT_LT(glm::distance(world.Place(), near->Position()), 1.5f);
    EXPECT_TRUE(world.Find<CharacterBody>("Marmalade")->Enabled());
}

TEST(DeviceBehaviours, PetThatIsCalledOutOfTheWaterSwimsAshoreFirst) {
    GameWorld world(R"({"entities": [{"expand": "WorldPlan", "file": "world/house.json"},
        {"template": "pets/name_cat1", "name": "Marmalade", "position": [20, 0.1, 31.2]}]})");
    const Ref<PetAI> mind = world.Find<PetAI>("Marmalade");
    // Nothing is lent here: the pet starts in the water of the house and gets the behaviour from
    // the pool itself. The call below only means something once it has it.
    ASSERT_TRUE(world.RunUntil(5, [&] { return mind->HasBehavior<SwimmPoolBehaviour>(); }));
    world.Run(1);
    const Ref<Entity> goal = world.Find("free-yard-1");
    mind->Condition()->SetPointOfInterest(goal->Get<PointOfInterest>(), nullptr, "test", false, "Cat");
    EXPECT_TRUE(
        world.RunUntil(60, [&] { return glm::distance(mind->GetEntity().Position(), goal->Position()) < 0.2f; }));
    // Reaching the goal is not enough; the pet must not have been moved there by the fallback that
    // logs this word.
    EXPECT_FALSE(world.Logged("Teleporting"));
}

TEST(DeviceBehaviours, PetThatIsCalledFromTheSwingGoesStraightThere) {
    for (const bool isToStay : {false, true}) {  // for a wish, or to lie down in the basket
        GameWorld world(R"({"entities": [{"expand": "WorldPlan", "file": "world/house.json"},
            {"template": "pets/name_cat1", "name": "Marmalade", "position": [20, 0.1, 28]}]})");
        const Ref<Entity> pet = world.Find("Marmalade"), goal = world.Find("free-yard-1");
        const Ref<PetAI> mind = pet->Get<PetAI>();
        world.Frames(2);
        const Ref<Swing> swing = world.Find<Swing>();
        swing->Apply(pet->Get<Item>(), nullptr);
        world.Run(1);
        if (isToStay) {
            // The behaviour sits on the goal, not on the pet, and has to draw the pet there by its
            // priority and myPoi alone.
            const Ref<StayingBehaviour> lying = goal->Add<PregnantLayingBehaviour>();
            lying->_priority = 8;
            lying->myPoi = goal->Get<PointOfInterest>();
            mind->AddBehavior(lying);
        } else {
            mind->Condition()->SetPointOfInterest(goal->Get<PointOfInterest>(), swing->onSwingBehaviour, "test", false,
                                                  "Cat");
        }
        // The 22 seconds for the way begin only when the pet is on the floor, so that time spent
        // getting off the swing does not count against them.
        ASSERT_TRUE(world.RunUntil(30, [&] { return pet->Position().y < 0.05f; }));
        EXPECT_TRUE(world.RunUntil(22, [&] { return glm::distance(pet->Position(), goal->Position()) < 0.2f; }))
            << isToStay << ": it climbs down from the next sofa first";
    }
}

TEST(DeviceBehaviours, PetThatIsCarriedOutOfTheWaterSwimsNoFarther) {
    Lent world;
    const Ref<Entity> exit = Entity::New("Exit");
    exit->SetPosition({3, 0, 3});
    const Ref<SwimmPoolBehaviour> swimming =
        world.Lend<SwimmPoolBehaviour>([&](SwimmPoolBehaviour& pool) { pool.exitPoints = {exit}; });
    world.Frames(5);
    EXPECT_TRUE(swimming->running);
    // Stands in for the paws: with priority 30 it takes over from the swimming, as being carried
    // would.
    const Ref<PlayAnimationBehaviour> carried =
        world.Lend<PlayAnimationBehaviour>([](PlayAnimationBehaviour& paws) { paws._priority = 30; });
    world.Run(0.5);
    world.mind->RemoveBehavior(carried);
    world.Run(0.5);
    // With the carrying over, the swimming must not start again, although it was broken off before
    // the pet reached the exit.
    EXPECT_FALSE(world.mind->HasBehavior<SwimmPoolBehaviour>());
    EXPECT_TRUE(world.Find<CharacterBody>("Marmalade")->Enabled());
}

TEST(DeviceBehaviours, PetClosesTheDoorAndGoesItsWay) {
    Lent world;
    const Ref<Door> door = Entity::New("Door")->Add<Door>();
    const Ref<CloseDoorBehaviour> closing = world.Lend<CloseDoorBehaviour>([&](CloseDoorBehaviour& push) {
        push.door = door;
        push._priority = 12;
    });
    // Opened by force, so that the door stands at 1 when the pet starts and the 0 below can only
    // come from the push.
    door->SetStateForce(1);
    world.Frames(3);
    EXPECT_TRUE(closing->running);
    // Sent by hand in place of the animation; the door has to shut on this event.
    world.Find<PetController>("Marmalade")->OnAnimationEvent("Close");
    EXPECT_EQ(door->GetState(), 0);
    // Gives the mind some frames to leave the finished behaviour and drop it.
    world.Frames(3);
    EXPECT_FALSE(closing->running || world.mind->HasBehavior<CloseDoorBehaviour>());
}

TEST(DeviceBehaviours, RidersGetOffWhenNothingMovesThem) {
    Lent world;
    const Ref<PetOnTeeterboardBehaviour> board = world.Lend<PetOnTeeterboardBehaviour>();
    world.Run(8);
    // 8 seconds before this call and 8 after it leave the pet riding, while 3 more end the ride:
    // the count starts anew here.
    board->DropTimer();
    world.Run(8);
    EXPECT_TRUE(board->running);
    // The test does the device's part: when the rider gets off, the behaviour is taken back from
    // the mind.
    board->onExit.Add(Callback<Ref<PetOnTeeterboardBehaviour>>(
        world.mind.Get(), [&](Ref<PetOnTeeterboardBehaviour> left) { world.mind->RemoveBehavior(left); }));
    world.Run(3);
    EXPECT_FALSE(board->running);

    const Ref<PetOnSwingBehaviour> swing = world.Lend<PetOnSwingBehaviour>();
    // This one needs to be told its pet. Nobody pushes the swing, so it still runs after 0.5
    // seconds and is over and removed by 1.5.
    swing->SetPet(world.mind);
    world.Run(0.5);
    EXPECT_TRUE(swing->running);
    world.Run(1);
    EXPECT_FALSE(swing->running || world.mind->HasBehavior<PetOnSwingBehaviour>());
}

TEST(DeviceBehaviours, PetStaysAtItsPlaceUntilItIsLetGo) {
    Lent world;
    const Ref<PetTabBehaviour> tablet =
        world.Lend<PetTabBehaviour>([&](PetTabBehaviour& stay) { stay.myPoi = world.Find<PointOfInterest>("Right"); });
    EXPECT_TRUE(world.RunUntil(20, [&] { return tablet->running; }));
    EXPECT_LT(glm::distance(world.Place(), world.Find("Right")->Position()), 0.3f);
    // Long enough to show that staying has no time limit of this order; only the two calls below
    // end it.
    world.Run(20);
    EXPECT_TRUE(tablet->running);
    tablet->Stop();
    world.mind->RemoveBehavior(tablet);
    // A point that stayed taken would keep other pets away, so it has to be free as soon as the
    // behaviour is removed.
    EXPECT_TRUE(world.Find<PointOfInterest>("Right")->IsVacant(nullptr));
    EXPECT_TRUE(world.RunUntil(30, [&] { return glm::distance(world.Place(), world.Find("Right")->Position()) > 1; }));
}
