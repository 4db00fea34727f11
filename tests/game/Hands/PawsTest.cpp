/*
 * Tries out the player of the PawsWorld scene: walking and being guided, then taking, applying,
 * putting down and throwing with the paws. Many tests aim with LookAt, tap a button and let the
 * world run, so they judge what physics and clips have made of the input. Where a particular
 * moment matters, RunUntil waits for a visible sign of it, such as the ball hanging on the paw.
 * The last test calls the ability directly to go through many kinds of item.
 */
#include <gtest/gtest.h>

#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Hands/ThrowRule.h"
#include "game/World/PlayerBarrier.h"
#include "tests/game/Hands/PawsWorld.h"

TEST(Player, WalksWithTheStickAndStopsAtWalls) {
    PawsWorld world;
    const Ref<Entity> player = world.Find("Player");
    Input::SetStick("Movement", {0, 1});
    world.Run(1);
    EXPECT_NEAR(player->Position().z, 3, 0.5f);
    world.Run(1);
    EXPECT_LT(player->Position().z, 3.6f) << "the shelf stands there";
    EXPECT_NEAR(player->Position().y, 0, 0.05f);
}

TEST(Player, IsItsOwnMasterAgainAfterEveryGuidance) {
    struct Row {
        const char* name;
        void (*end)(FirstPersonController& body);
    };
    // The first row does nothing: 0.3 and 0.5 seconds are run, which is more than the 0.5 seconds
    // of guidance, so it runs out by itself. The other two rows end it early, after 0.3 seconds.
    const Row rows[] = {
        {"when the time is over", [](FirstPersonController&) {}},
        {"when somebody ends it", [](FirstPersonController& body) { body.StopControlPlayer(); }},
        {"when the player is put away for a while",
         [](FirstPersonController& body) { body.GetEntity().SetActive(false), body.GetEntity().SetActive(true); }},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        PawsWorld world;
        const Ref<FirstPersonController> body = world.Find<FirstPersonController>("Player");
        body->ControllPlayer(0.5f, {}, Vec3(-3, 0, 0), FORWARD, 1.2f, 30, false);
        EXPECT_FALSE(body->canMove());
        world.Run(0.3);
        EXPECT_LT(body->GetEntity().Position().x, -2);
        row.end(*body);
        world.Run(0.5);
        ASSERT_TRUE(body->canMove());
        const Vec3 before = body->GetEntity().Position();
        Input::SetStick("Movement", {0, -1});
        world.Run(0.5);
        EXPECT_GT(glm::distance(before, body->GetEntity().Position()), 0.5f);
        // Being able to walk is not enough; the camera must be back at its usual height, too.
        EXPECT_NEAR(world.Find("CameraPivot")->LocalPosition().y, 1.55f, 0.05f);
    }
}

TEST(Paws, TakeWhatIsLookedAtAndPutItDownAgain) {
    PawsWorld world;
    world.TakeBall();
    ASSERT_TRUE(world.paws->CurrentItem());
    const Vec3 eye = world.Find("PlayerCamera")->Position();
    EXPECT_LT(glm::distance(world.ball->GetEntity().Position(), eye), 1.0f) << "it is carried along";
    // Kinematic while it is held, so that gravity and bumps do not pull the ball away from the
    // paw.
    EXPECT_TRUE(world.ball->ItemRigidbody()->IsKinematic());
    world.Tap("Put");
    EXPECT_FALSE(world.paws->CurrentItem());
    world.Run(2);
    EXPECT_LT(world.ball->GetEntity().Position().y, 1.2f);
    EXPECT_NEAR(world.ball->GetEntity().Scale().x, 1, 0.02f) << "its size comes back";
}

TEST(Paws, ATakeThatIsBrokenOffGivesTheItemBack) {
    PawsWorld world;
    world.WalkToBall();
    world.Tap("Act");
    // A parent is the sign that the ball already hangs on the paw while the take is still running.
    // Broken off sooner, there would be nothing to give back.
    ASSERT_TRUE(world.RunUntil(1, [&] { return bool(world.ball->GetEntity().Parent()); }))
        << "the paw has closed on it";
    world.paws->StopAnimations();
    // No frame has run since StopAnimations, so the ball must be released within that very call
    // and left to physics again.
    EXPECT_FALSE(world.ball->GetEntity().Parent());
    EXPECT_FALSE(world.ball->ItemRigidbody()->IsKinematic());
    world.Run(1);
    EXPECT_FALSE(world.paws->IsAnimating());
    world.TakeBall();
    EXPECT_TRUE(world.paws->CurrentItem() == world.ball) << "and it can be taken again";
}

TEST(Paws, ApplyAtTheClipsEndAndRefuseWhatIsNotWanted) {
    PawsWorld world;
    world.TakeBall();
    std::string applied;
    world.basket->onApply.Add(
        Callback<Ref<Item>>(world.basket.Get(), [&](Ref<Item> item) { applied += item ? item->Name() : "nothing"; }));
    world.Find("Player")->SetPosition({2, 0, 0.8f});
    world.LookAt({2, 0.6f, 2});
    world.Tap("Act");
    EXPECT_TRUE(world.paws->IsAnimating());
    // Tap has already run three frames, yet the basket must not have heard anything: the item is
    // applied later than the click.
    EXPECT_EQ(applied, "");
    world.Run(2);
    EXPECT_EQ(applied, "Ball");
    EXPECT_FALSE(world.paws->IsAnimating());
}

TEST(Paws, KeepWhatTheyHoldWhereNothingCanBeDone) {
    PawsWorld world;
    world.TakeBall();
    world.basket->SetEnabled(false);
    world.Find("Player")->SetPosition({2, 0, 0.8f});
    world.LookAt({2, 0.6f, 2});
    // Makes sure that the tap really meets something. If the finder saw nothing, the ball would
    // stay in the paws for the wrong reason and the test would prove nothing.
    ASSERT_FALSE(world.Find<InteractableFinder>("PlayerCamera")->GetAllFound().empty());
    world.Tap("Act");
    world.Run(0.5);
    EXPECT_TRUE(world.paws->CurrentItem() == world.ball);
}

TEST(Paws, AThrownBallReachesWhatIsLookedAt) {
    for (const Vec3 way : {Vec3(2, 0, 3), Vec3(0, -1.5f, 4), Vec3(0, 0.5f, 2)}) {
        const Vec3 velocity = ThrowRule::Velocity(way, 25);
        // Flight time is the distance along the ground divided by the speed along the ground; the
        // next line asks how high the ball is by then. For (2, 0, 3) the distance is about 3.61.
        // At a ground speed of 25, say, that takes 0.14 seconds, in which gravity pulls the ball
        // down by 0.10, and the upward part of the velocity has to make up for it.
        const float time = glm::length(Vec3(way.x, 0, way.z)) / glm::length(Vec3(velocity.x, 0, velocity.z));
        EXPECT_NEAR(velocity.y * time - 9.81f / 2 * time * time, way.y, 0.15f);
    }
    PawsWorld world;
    world.TakeBall();
    std::string thrown;
    world.LookAt({0, 1.5f, 9});
    world.Tap("Throw");
    world.Run(1);
    EXPECT_FALSE(world.paws->CurrentItem());
    // The player stands at z 2.9, so the ball must have flown at least 1.6 ahead.
    EXPECT_GT(world.ball->GetEntity().Position().z, 4.5f);
}

TEST(Paws, AThrownBallFliesIntoThePoolThatHoldsThePlayerOff) {
    PawsWorld world;
    world.TakeBall();
    const Ref<Entity> edge = Entity::New("Edge");
    edge->SetPosition({1, 0, 2.9f});
    // A thin wall at x 1, 8 units high and deep, between the player at x 0 and the aim at x 5. The
    // ball can only arrive by passing through it.
    edge->Add<BoxCollider>()->SetBox(Vec3(0), {0.1f, 8, 8});
    edge->Add<PlayerBarrier>();
    const Vec3 aim(5, 0, 2.9f);
    world.LookAt(aim);
    world.Tap("Throw");
    const Entity& ball = world.ball->GetEntity();
    // Measured at the moment it comes down, before rolling on could carry it away from the aim.
    ASSERT_TRUE(world.RunUntil(2, [&] { return ball.Position().y < 0.1f; }));
    EXPECT_LT(glm::distance(ball.Position(), aim), 0.5f);
}

TEST(Paws, OpenAgainWhenWhatTheyHeldIsGone) {
    PawsWorld world;
    world.TakeBall();
    world.Destroy("Ball");
    world.Frames(3);
    EXPECT_FALSE(world.paws->CurrentItem());
    EXPECT_FALSE(world.paws->IsAnimating());
}

TEST(Paws, AreFreeAgainWhenSomebodyElsePlaysOnThem) {
    PawsWorld world;
    world.WalkToBall();
    world.Tap("Act");
    // Waits until the ball hangs on the paws, so that the foreign clip cuts into a take that is
    // half done.
    ASSERT_TRUE(world.RunUntil(1, [&] { return world.ball->GetEntity().IsBelow(world.paws->GetEntity()); }));
    world.paws->animController->PlayClip(world.paws->errorAnimation->clip, HandsAnimationSettings::Hand::Right);
    world.Frames(2);
    EXPECT_FALSE(world.paws->IsAnimating()) << "the take would wait for its end for ever";
    EXPECT_FALSE(world.ball->GetEntity().IsBelow(world.paws->GetEntity()));
}

TEST(Paws, LetGoOfEveryKindOfItem) {
    PawsWorld world;
    for (const char* kind : {"Item", "PetFood", "WaterBottle", "Shampoo", "Hairbrush", "Scoop", "VacuumCleaner",
                             "WaterSpray", "Vitamins", "Yummy"}) {
        SCOPED_TRACE(kind);
        const Ref<Entity> thing = Entity::New(kind);
        thing->Add<RigidBody>();
        // Each kind is made by its class name, so that its own version of being taken and let go
        // is run. The cast holds only as long as every name in the list is a class derived from
        // Item.
        const Ref<Item> item = static_cast<Item*>(thing->Add(*ClassInfo::Find(kind)).Get());
        int letGo = 0;
        item->onThrowWithoutDirection.Add(Callback<Ref<Item>>(item.Get(), [&](Ref<Item>) { ++letGo; }));
        world.paws->Take(item);
        EXPECT_TRUE(item->holder);
        world.paws->Put();
        EXPECT_FALSE(item->holder);
        world.paws->Take(item);
        world.paws->Throw(TakeItemAbility::ThrowSpeed, true);
        EXPECT_FALSE(world.paws->CurrentItem());
        // Put and Throw each report once, which makes 2. A kind that kept silent, or reported
        // twice for one release, would show here.
        EXPECT_EQ(letGo, 2);
        Destroy(thing);
    }
}
