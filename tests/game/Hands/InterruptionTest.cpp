/*
 * Breaks off each action of the paws in each listed way and checks that they come out free and can
 * take the ball again. Actions and interruptions are two tables of functions that work on a
 * PawsWorld. Every combination gets a fresh world and the same course: start, wait, interrupt, let
 * things settle, put down, take again.
 */
#include <gtest/gtest.h>

#include "tests/game/Hands/PawsWorld.h"

namespace {

// The start function returns while the action is still under way; the test alone decides how long
// it runs. Actions that need a held ball call TakeBall first, which waits until the paws are at
// rest.
struct PawAction {
    const char* name;
    void (*start)(PawsWorld& world);
};
const PawAction ACTIONS[] = {
    {"taking", [](PawsWorld& world) { world.WalkToBall(), world.Tap("Act"); }},
    {"applying",
     [](PawsWorld& world) {
         world.TakeBall();
         world.Find("Player")->SetPosition({2, 0, 0.8f});
         world.LookAt({2, 0.6f, 2});
         world.Tap("Act");
     }},
    {"putting down with a clip",
     [](PawsWorld& world) {
         world.TakeBall();
         // Gives Put an animation to play, so that there is something to interrupt.
         world.ball->putAnim = Assets::Load<HandsAnimationSettings>("HandsPutPet");
         world.Tap("Put");
     }},
    {"throwing with a clip",
     [](PawsWorld& world) {
         world.TakeBall();
         world.ball->throwAnim = Assets::Load<HandsAnimationSettings>("HandsThrowToy");
         world.Tap("Throw");
     }},
};

struct Interruption {
    const char* name;
    void (*happen)(PawsWorld& world);
};
const Interruption INTERRUPTIONS[] = {
    {"a wish stops the paws", [](PawsWorld& world) { world.paws->StopAnimations(); }},
    {"they must let go at once", [](PawsWorld& world) { world.paws->LeaveCurrentItem(); }},
    {"the item is taken out of them", [](PawsWorld& world) { world.ball->RemoveHolder(); }},
    {"the item is hidden", [](PawsWorld& world) { world.ball->GetEntity().SetActive(false); }},
    {"the target vanishes", [](PawsWorld& world) { Destroy(world.basket); }},
    {"somebody else plays on the paws",
     [](PawsWorld& world) {
         // Goes straight to the controller, past the ability, which has to find out by itself that
         // its clip was replaced.
         world.paws->animController->PlayClip(world.paws->errorAnimation->clip, HandsAnimationSettings::Hand::Right);
     }},
    {"the player is put away for a while",
     [](PawsWorld& world) {
         const Ref<Entity> player = world.Find("Player");
         player->SetActive(false);
         world.Run(0.3);
         player->SetActive(true);
     }},
};

}  // namespace

TEST(Paws, AreFreeAgainAfterEveryInterruption) {
    // 4 actions, 7 interruptions and 3 moments make 84 worlds.
    for (const PawAction& action : ACTIONS)
        for (const Interruption& interruption : INTERRUPTIONS)
            for (const double moment : {0.02, 0.28, 0.45}) {
                SCOPED_TRACE(std::string(action.name) + ", when " + interruption.name + " after " +
                             std::to_string(moment));
                PawsWorld world;
                action.start(world);
                world.Run(moment);
                interruption.happen(world);
                world.Run(3);
                EXPECT_FALSE(world.paws->IsAnimating());
                // Undoes the one interruption that hides the ball. Put then empties paws that
                // rightly still hold it, for example when a take had already succeeded before the
                // interruption.
                world.ball->GetEntity().SetActive(true);
                world.Tap("Put");
                world.Run(1);
                EXPECT_FALSE(world.paws->CurrentItem());
                EXPECT_FALSE(world.ball->GetEntity().IsBelow(world.paws->GetEntity()))
                    << "nothing may be left hanging on them";
                EXPECT_FALSE(world.ball->holder);

                // Wherever the ball ended up, it goes back within reach of the place where
                // WalkToBall stands, 1.1 units ahead in z. Being kinematic, it does not fall from
                // there.
                world.ball->ItemRigidbody()->SetKinematic(true);
                world.ball->GetEntity().SetPosition({0, 1.06f, 4});
                world.TakeBall();
                EXPECT_TRUE(world.paws->CurrentItem() == world.ball) << "and it can be taken again";
                // An ASSERT inside TakeBall leaves only that helper, so failures are asked for
                // here, and the first bad combination ends the test.
                if (testing::Test::HasFailure()) return;
            }
}
