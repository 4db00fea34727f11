/*
 * Checks where the player looks, where it can jump and how it gets back after a fall. Some tests
 * use the small world with paws or one made from scene text, others the running game with its real
 * house and yard. They put the player in place, hold sticks or buttons for a set time and measure
 * the angle or position afterwards. Sticks and buttons stay as they were set until a test lets
 * them go, so the order of presses and releases matters.
 */
#include "game/Player/FirstPersonController.h"

#include <gtest/gtest.h>

#include "game/Hands/TakeItemAbility.h"
#include "game/Pets/PetsManager.h"
#include "tests/game/Hands/PawsWorld.h"
#include "tests/game/RunningGame.h"

TEST(FirstPerson, KeepsItsEyesOnThePetWhenItIsLetGo) {
    PawsWorld world;
    const Ref<FirstPersonController> body = world.Find<FirstPersonController>("Player");
    const Ref<Entity> eyes = world.Find("PlayerCamera");
    // The forward vector's y is minus the sine of the angle downwards, so looking down gives
    // positive degrees.
    const auto degreesDown = [&] { return glm::degrees(std::asin(-eyes->Forward().y)); };
    Input::SetStick("Look", {1, 0}, InputSource::Pad);  // the player was turning at that moment
    world.Run(0.5);
    Input::SetStick("Look", {0, 0}, InputSource::Pad);
    // The body itself is the key for this ban on turning, and the same object must be handed in
    // again to lift it.
    body->rotation->AddForbidder(Ref<Object>(body));
    body->LockPosition({}, {}, 0.9f, 32, false);
    world.Run(1);
    EXPECT_NEAR(degreesDown(), 32, 1);
    body->rotation->RemoveForbidder(Ref<Object>(body));
    body->LockPosition({}, {}, {}, {}, true);
    world.Run(1);
    // From higher eyes the same pet lies at a steeper angle. Keeping the old 32 degrees would look
    // past it, so the angle has to grow.
    EXPECT_GT(degreesDown(), 45) << "its eyes have risen, the pet has not";
    Input::SetStick("Look", {0, 1}, InputSource::Pad);
    world.Run(0.5);
    Input::SetStick("Look", {0, 0}, InputSource::Pad);
    // A second without any push shows that the view is no longer drawn back down to the pet.
    world.Run(1);
    EXPECT_LT(degreesDown(), 30) << "the player looks up, and it stays so";
}

TEST(FirstPerson, LooksAlongItsSeatUntilThePlayerLooksAround) {
    PawsWorld world;
    const Ref<FirstPersonController> body = world.Find<FirstPersonController>("Player");
    const Ref<Entity> seat = Entity::New("Seat"), eyes = world.Find("PlayerCamera");
    const auto degreesAside = [&] { return DegreesBetween(body->GetEntity().Rotation(), seat->Rotation()); };
    seat->SetRotation(FromEuler({0, 120, 0}));
    body->LookAlong(seat, 33);
    world.Run(1);
    EXPECT_LT(degreesAside(), 2);
    // Looking 33 degrees down means a forward y of -sin(33), about -0.54.
    EXPECT_NEAR(eyes->Forward().y, -std::sin(glm::radians(33.0f)), 0.02f);
    // LookAlong is not called again: the view must keep following the seat when it turns from 120
    // to 200 degrees.
    seat->SetRotation(FromEuler({0, 200, 0}));
    world.Run(1);
    EXPECT_LT(degreesAside(), 2) << "the way bends";
    Input::SetStick("Look", {1, 0}, InputSource::Pad);
    world.Run(0.5);
    Input::SetStick("Look", {0, 0}, InputSource::Pad);
    world.Run(1);
    // The stick has been at rest for a second. If the view still followed the seat, the angle
    // would be back under 2 by now.
    EXPECT_GT(degreesAside(), 10);
}

TEST_F(RunningGame, WhoeverJumpsAtTheGallerysRailingGetsDownIntoTheRoom) {
    const Ref<FirstPersonController> body = Scenes::Find<FirstPersonController>();
    const Ref<Item> pet = PetsManager::Instance()->ActivePets().front()->Get<Item>();
    // Starts on the gallery at height 2.7, walks along +z for two seconds, stands for one and
    // returns where the player ended up. A jump button pressed before the call stays down all the
    // while.
    const auto forward = [&](float x) {
        body->GetEntity().SetPlace({x, 2.7f, 9.3f}, FromEuler({0, 0, 0}));
        Input::SetStick("Movement", {0, 1}, InputSource::Pad);
        world->Run(2);
        Input::SetStick("Movement", {0, 0}, InputSource::Pad);
        world->Run(1);
        return body->GetEntity().Position();
    };
    EXPECT_NEAR(forward(12).y, 2.7f, 0.01f) << "it holds whoever walks";
    Input::Press("Jump");
    // The yard test below counts z above 17 as outdoors, so the jump has to end short of that. The
    // height is checked only after the button is released and the player has had time to land.
    EXPECT_LT(forward(12).z, 17);
    Input::Release("Jump");
    world->Run(1);
    EXPECT_NEAR(body->GetEntity().Position().y, 0, 0.01f);

    // Taken only now, so the first jump is made with empty paws and this one with a pet, which
    // must still be held after landing.
    Scenes::Find<TakeItemAbility>()->Take(pet);
    Input::Press("Jump");
    EXPECT_GT(forward(9.1f).z, 10.5f) << "also over the perch, with a pet in its paws";
    EXPECT_TRUE(pet->holder);
}

TEST(FallenOutOfTheWorld, ThePlayerStandsAgainNearWhereItLastStood) {
    for (const char* player : {"player/Player", "park/ParkPlayer"}) {
        SCOPED_TRACE(player);
        // The floor's top is at 0 and reaches to 4.5 on each side. The ledge covers x from 5 to 6
        // at the same height, but unlike the floor it is no NavigationGround.
        GameWorld world(R"({"entities": [
            {"name": "Floor", "components": [{"type": "BoxCollider", "center": [0, -1, 0], "size": [9, 2, 9]}, {"type": "NavigationGround"}]},
            {"name": "Ledge", "components": [{"type": "BoxCollider", "center": [5.5, -1, 2], "size": [1, 2, 1]}]},
            {"name": "Player", "template": ")" +
                        std::string(player) + R"("}]})");
        world.Run(0.5);
        const Ref<Entity> body = world.Find("Player");
        const auto fallFrom = [&](Vec3 place) {
            // Half a second on the spot lets the place be remembered. At x = 9 there is neither
            // floor nor ledge below, so the player falls, and 2.5 seconds must be enough to bring
            // it back.
            body->SetPosition(place);
            world.Run(0.5);
            body->SetPosition({9, 1, 0});
            world.Run(2.5);
            return body->Position();
        };
        EXPECT_LT(glm::distance(fallFrom({3, 0, 2}), Vec3(3, 0, 2)), 0.1f);
        // From the ledge the player comes back to about x = 4, on the floor and half a unit inside
        // its edge.
        EXPECT_LT(glm::distance(fallFrom({5.5f, 0, 2}), Vec3(4, 0, 2)), 0.5f) << "on the ledge it would be caught";

        body->Get<CharacterBody>()->SetEnabled(false);  // as while the player is on a ride
        body->SetPosition({0, -20, 0});
        world.Run(0.5);
        // With its body switched off the player must stay exactly at -20, or it would be pulled
        // off its ride.
        EXPECT_EQ(body->Position().y, -20);
    }
}

TEST_F(RunningGame, NobodyJumpsOutOfTheYard) {
    const Ref<FirstPersonController> body = Scenes::Find<FirstPersonController>();
    struct Row {
        const char* name;
        Vec3 from;
        float facing;
    };
    // Facing 0 looks along +z and 90 along +x, so 180 leads back to the house. Each row aims the
    // player at a place where it might get over or through something.
    const Row rows[] = {
        {"from the lawn beside the slide", {3.8f, 0, 32}, 315},
        {"from the slide's top", {4.9f, 1.7f, 32.3f}, 270},
        {"over the north fence", {14, 0, 34}, 0},
        {"over the east fence", {24, 0, 26}, 90},
        {"beside the house", {4.5f, 0, 18}, 180},
        {"on its other side", {23, 0, 18}, 180},
        {"from the sun steps onto the roof", {14.6f, 1.3f, 17.35f}, 135},
        {"into the pool", {20, 0, 28}, 0},
        {"let go over its water", {20, 0, 30}, 0},
    };
    // The stick stays forward through all the rows and is let go only at the end. Each row sets
    // place and facing anew, so none depends on where the last one ended.
    Input::SetStick("Movement", {0, 1}, InputSource::Pad);
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        body->GetEntity().SetPlace(row.from, FromEuler({0, row.facing, 0}));
        Input::Press("Jump");
        world->Run(3);
        Input::Release("Jump");
        world->Run(1);
        const Vec3 place = body->GetEntity().Position();
        // The yard lies between 3 and 25 in x and between 17 and 35 in z. The height is checked as
        // well, since a player who fell through the ground could still be within these limits.
        EXPECT_TRUE(place.x > 3 && place.x < 25 && place.z > 17 && place.z < 35) << place.x << ", " << place.z;
        EXPECT_GT(place.y, -0.1f);
    }
    Input::SetStick("Movement", {0, 0}, InputSource::Pad);
}
