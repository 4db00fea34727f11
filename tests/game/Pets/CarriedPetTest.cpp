/*
 * Checks that a pet can be picked up and let go in many ways without getting stuck, jumping or
 * ending up where it should not be. Paws builds the house with a player and two pets; the tests
 * take the first pet with Take, let it go through the TakeItemAbility, run the world on and look
 * at the holder, the parent, the place and the pet's later behaviour. One test only asks for a
 * path and moves no pet.
 */
#include <gtest/gtest.h>

#include "game/Care/Bath.h"
#include "game/Hands/TakeItemAbility.h"
#include "game/Pets/Behaviours/CarriedPet.h"
#include "game/Pets/PetAI.h"
#include "game/Pets/PetsManager.h"
#include "tests/game/GameWorld.h"

namespace {

/// The house with its player and two pets.
struct Paws : GameWorld {
    Paws()
        : GameWorld(R"({"entities": [
        {"expand": "WorldPlan", "file": "world/house.json"},
        {"name": "Actions", "components": [{"type": "GameActionsManager", "playerMovement": "playerMovement", "playerRotation": "playerRotation",
            "interactions": "interactions", "takeItem": "takeItem", "throwItem": "throwItem", "applyItem": "applyItem"}]},
        {"template": "player/Player", "position": [13.5, 0, 9.5]}]})") {
        // LoadOpenedPets gets an empty list, so the two pets come from the defaults, which have to
        // be set before it.
        PetsManager::Instance()->defaultPets = {"name_cat1", "name_cat2"};
        PetsManager::Instance()->LoadOpenedPets({});
        pet = PetsManager::Instance()->GetAllPets().front();
        paws = Find<TakeItemAbility>("Player");
        Run(1);
    }
    /// Whether the pet lives on normally after it was let go: it walks to a point and rests there.
    bool LivesOn() {
        const std::shared_ptr<PetBehaviourCondition> mind = pet->Get<PetAI>()->Condition();
        // Set to zero so that the 5 below must be reached anew; a rest from before the pet was
        // carried does not count.
        mind->idleTimer = 0;
        return RunUntil(60, [&] {
            return mind->idleTimer > 5 && mind->poi &&
                   glm::distance(pet->GetEntity().Position(), mind->poi->GetEntity().Position()) < 0.2f;
        });
    }
    void Take() {
        // The result of the wait below is dropped, so a take that fails does not stop the test
        // here; a test that depends on it has to check the holder.
        paws->InteractWith(Ref<IInteractable>(pet->Get<Item>()));
        RunUntil(3, [&] { return paws->CurrentItem() && !paws->IsAnimating(); });
    }
    Ref<Pet> pet;
    Ref<TakeItemAbility> paws;
};

}  // namespace

TEST(CarriedPet, LivesOnHoweverItLeavesThePaws) {
    struct Row {
        const char* name;
        void (*leave)(Paws& world);
    };
    const Row rows[] = {
        {"set down", [](Paws& world) { world.paws->Put(); }},
        {"thrown", [](Paws& world) { world.paws->Throw(TakeItemAbility::ThrowSpeed, true); }},
        {"dropped, because the paws are needed", [](Paws& world) { world.paws->LeaveCurrentItem(); }},
        {"taken out of them", [](Paws& world) { world.paws->Remove(); }},
        {"broken off in the middle of a throw",
         [](Paws& world) {
             world.paws->Throw(TakeItemAbility::ThrowSpeed, true);
             // After 0.3 seconds the throw is under way but not over; stopping the animations
             // there must not keep Put from freeing the pet.
             world.Run(0.3);
             world.paws->StopAnimations();
             world.paws->Put();
         }},
        {"thrown, and slow to get up",
         [](Paws& world) {
             // The world is shared by all rows and this test does not set the flag back, so a row
             // added after this one may run with it too.
             world.pet->GetInChildren<PetThrowedBehaviour>()->isUseOldThrowedAnimation = true;
             world.paws->Throw(TakeItemAbility::ThrowSpeed, true);
         }},
    };
    const Vec3 places[] = {
        {13.5f, 0, 9.5f}, {10.5f, 0, 13}, {11.5f, 2.7f, 9.6f}, {6.65f, 1.4f, 12.3f}, {10.4f, 0, 7.2f}};
    // One world serves all 6 x 5 = 30 cases, so each take after the first begins with the pet
    // where the case before has left it. That also shows whether something remains from an earlier
    // carry.
    Paws world;
    for (const Row& row : rows)
        for (const Vec3 place : places) {
            SCOPED_TRACE(std::string(row.name) + " at " + std::to_string(place.x) + ", " + std::to_string(place.z));
            world.paws->GetEntity().SetPosition(place);
            // Gives each place a different facing that is the same in every run: 13.5 turns by
            // 1350 degrees, which is 270, and 10.5 by 1050, which is 330.
            world.paws->GetEntity().SetRotation(FromAxis(UP, place.x * 100));
            world.Take();
            EXPECT_TRUE(world.pet->Get<Item>()->holder);
            row.leave(world);
            world.Run(3);
            EXPECT_FALSE(world.pet->Get<Item>()->holder);
            EXPECT_FALSE(world.pet->GetEntity().Parent());
            const Animator& arms = *world.paws->animController->anim;
            EXPECT_EQ(arms.LayerWeight(arms.FindLayer("BothHandsClip")), 0)
                << "the paws hold nothing, as if it were there";
            // Upright to within about 8 degrees, whatever turn it had in the paws or in the air.
            EXPECT_GT(world.pet->GetEntity().Up().y, 0.99f);
            EXPECT_TRUE(world.LivesOn());
        }
}

TEST(CarriedPet, NeitherJumpsIntoThePawsNorOutOfThem) {
    Paws world;
    // The body is watched, not the pet's own entity, as the body is what would be seen to jump.
    const Entity& body = world.pet->Body()->GetEntity();
    const Ref<Item> item = world.pet->Get<Item>();
    world.pet->GetEntity().SetPosition(world.paws->GetEntity().Position() + world.paws->GetEntity().Forward() * 1.5f);
    world.Frames(1);
    // Compares the body with itself one step of 0.02 seconds earlier, so a jump fails at the step
    // where it happens even if the end is right. The limit of 0.35 a step still allows 17.5 units
    // a second.
    const auto watch = [&](const char* when, float seconds) {
        SCOPED_TRACE(when);
        for (float time = 0; time < seconds; time += 0.02f) {
            const Vec3 place = body.Position();
            const Quat turn = body.Rotation();
            const float size = body.Scale().x;
            world.Run(0.02);
            EXPECT_LT(glm::distance(body.Position(), place), 0.35f);
            EXPECT_LT(DegreesBetween(body.Rotation(), turn), 40);
            EXPECT_NEAR(body.Scale().x, size, 0.08f);
        }
    };
    world.paws->InteractWith(item);
    watch("taken", 1.5f);
    ASSERT_TRUE(item->holder);
    EXPECT_NEAR(body.Scale().x, item->sizeInHands, 0.02f);
    world.paws->Put();
    watch("set down", 1.5f);
    EXPECT_FALSE(item->holder);
    EXPECT_NEAR(body.Scale().x, 1, 0.02f);

    world.Take();
    world.paws->Throw(TakeItemAbility::ThrowSpeed, true);
    // Comes due within the 0.6 seconds watched below, so both the start of the throw and the drop
    // are under watch.
    CallLater(world.paws.Get(), 0.35f, Callback<>(world.paws.Get(), [&] { world.paws->LeaveCurrentItem(); }));
    watch("dropped in the middle of a throw", 0.6f);
    EXPECT_FALSE(item->holder);

    const Ref<Bath> tub = Scenes::Find<Bath>();
    world.paws->GetEntity().SetPosition(tub->playerPoint->Position());
    world.Take();
    // The tub takes the pet straight from the paws, 0.1 seconds into the watch, so the change of
    // holder has to be as smooth as a drop.
    CallLater(tub.Get(), 0.1f, Callback<>(tub.Get(), [&] { tub->Apply(item, world.paws); }));
    watch("given to the tub", 0.6f);
    EXPECT_EQ(world.pet->GetEntity().FindChild("Ice")->LocalScale().y, 0) << "else the next ice does not grow";
}

TEST(CarriedPet, LeapsDownFromFurnitureIntoTheRoomWhereItWasThrown) {
    Paws world;
    const struct {
        const char* furniture;
        Vec3 place, least, most;  // and the corners of the floor before it
    } rows[] = {{"bed", {19.77f, 0.42f, 16.66f}, {15.2f, 0, 13.3f}, {19.9f, 0, 16.9f}},
                {"counter", {11.87f, 0.9f, 6.22f}, {6.1f, 0, 6.1f}, {12, 0, 10}},
                {"chest", {14.88f, 0.6f, 9.87f}, {12.2f, 0, 6.1f}, {15, 0, 10.5f}},
                {"pet bed by the wall", {13.6f, 0.12f, 16.77f}, {6.1f, 0, 10.2f}, {15, 0, 16.9f}}};
    for (const auto& row : rows) {
        SCOPED_TRACE(row.furniture);
        std::vector<Vec3> path;
        Scenes::FindEntity("free-living-1")->Get<PointOfInterest>()->GetPath(row.place, nullptr, path);
        // The path starts up on the furniture; its first point lower than 0.1 is where the pet
        // reaches the floor.
        const auto floor = std::ranges::find_if(path, [](Vec3 place) { return place.y < 0.1f; });
        // Has to stop the test here, since floor is dereferenced below.
        ASSERT_NE(floor, path.end());
        EXPECT_TRUE(floor->x > row.least.x && floor->x < row.most.x) << floor->x;
        EXPECT_TRUE(floor->z > row.least.z && floor->z < row.most.z) << floor->z;
    }
}

TEST(CarriedPet, IsNotPutThroughALockedDoor) {
    Paws world;
    world.paws->GetEntity().SetPosition({14.7f, 0, 15});  // right before the bedroom
    world.paws->GetEntity().SetRotation(FromAxis(UP, 90));
    // The second round picks the pet up from where the first one has put it, with the player still
    // facing the door.
    for (const bool isThrown : {false, true}) {
        world.Take();
        isThrown ? world.paws->Throw(TakeItemAbility::ThrowSpeed, true) : world.paws->Put();
        world.Run(3);
        // The limit is only 0.4 beyond the player's x of 14.7, so the pet has to stay on this side
        // after a throw as well.
        EXPECT_LT(world.pet->GetEntity().Position().x, 15.1f);
    }
}

TEST(CarriedPet, FliesOnlyWhenItIsThrown) {
    struct Row {
        const char* name;
        void (*leave)(Paws& world);
        bool flies;
    };
    const Row rows[] = {
        {"set down", [](Paws& world) { world.paws->Put(); }, false},
        {"dropped, because the paws are needed", [](Paws& world) { world.paws->LeaveCurrentItem(); }, false},
        {"thrown", [](Paws& world) { world.paws->Throw(TakeItemAbility::ThrowSpeed, true); }, true},
    };
    Paws world;
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        // Puts the player back to the same place and facing, so that the ways of the rows can be
        // compared.
        world.paws->GetEntity().SetPlace({13.5f, 0, 9.5f}, NO_TURN);
        world.Take();
        row.leave(world);
        // The way is measured from the moment the pet is free, as the paws may let go some time
        // after the call.
        ASSERT_TRUE(world.RunUntil(3, [&] { return !world.pet->Get<Item>()->holder; }));
        const Vec3 from = world.pet->GetEntity().Position();
        world.Run(0.8);
        // The height is left out, so that sinking to the floor does not count as flying.
        const float way = glm::length(AlongGround(world.pet->GetEntity().Position() - from));
        EXPECT_EQ(way > 1, row.flies);
    }
}
