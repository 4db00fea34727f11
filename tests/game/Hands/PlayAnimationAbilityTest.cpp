/*
 * Checks how PlayAnimationAbility plays a clip with a partner and when it gives the paws free.
 * PunchedBag is that partner: it supplies the clip and counts what comes back, namely the clip's
 * event, its end and the pairing. The bag lives in a PawsWorld, where TakeItemAbility wants the
 * same paws and the ball wants the same click.
 */
#include "game/Hands/PlayAnimationAbility.h"

#include <gtest/gtest.h>

#include "tests/game/Hands/PawsWorld.h"

namespace {

/// A punching bag that counts the punches.
class PunchedBag final : public Interactable, public IAnimationsTransaction {
public:
    // The clip is read from the field when the ability asks for it, so a test that punches has to
    // set it before InteractWith.
    void GetAnimation(PlayAnimationAbility::AnimationInfo& info) override { info.animation = punch; }
    void ApplyAnimationEvent(const std::string&) override { ++hits; }
    void Interact() override { ++ends; }
    void Pair(Ref<PlayAnimationAbility>, PlayAnimationAbility::PairSettings&) override { ++pairings; }
    void Disconnect() override { --pairings; }

    Ref<HandsAnimationSettings> punch;
    // The first two only grow, but pairings is a balance: Pair adds one and Disconnect takes one
    // off, so 1 means paired and 0 means let go.
    int hits = 0, ends = 0, pairings = 0;
};
REGISTER(PunchedBag, Interactable)

}  // namespace

TEST(PlayAnimationAbility, PlaysWithAPartnerUntilOneOfThemIsGone) {
    PawsWorld world;
    const Ref<PlayAnimationAbility> ability = world.Find<PlayAnimationAbility>("Player");
    const Ref<PunchedBag> bag = Entity::New("Bag")->Add<PunchedBag>();
    bag->punch = Assets::Load<HandsAnimationSettings>("HandsPunchRight");
    ASSERT_TRUE(bag->punch);

    ASSERT_TRUE(ability->CanUse(bag));
    ability->InteractWith(bag);
    EXPECT_TRUE(ability->running());
    world.Run(1);
    EXPECT_EQ(bag->hits, 1);
    EXPECT_EQ(bag->ends, 1);
    ability->InteractWith(bag);
    world.Run(1);
    EXPECT_EQ(bag->hits, 2);
    // A second Pair without a Disconnect in between would make it 2.
    EXPECT_EQ(bag->pairings, 1) << "still the same pairing";

    // The partner vanishes while still paired. It can no longer end the pairing, so the ability
    // has to notice the loss within two frames.
    Destroy(bag->EntityRef());
    world.Frames(2);
    EXPECT_FALSE(ability->running()) << "nobody is left to let go";
    world.TakeBall();
    EXPECT_FALSE(ability->CanUse(bag)) << "the paws are full";
}

TEST(PlayAnimationAbility, LeavesThePawsToWhatTheyTake) {
    PawsWorld world;
    const Ref<PlayAnimationAbility> ability = world.Find<PlayAnimationAbility>("Player");
    const Ref<PunchedBag> bag = Entity::New("Bag")->Add<PunchedBag>();
    bag->punch = Assets::Load<HandsAnimationSettings>("HandsPunchRight");
    ability->InteractWith(bag);
    // The punch is still playing at this point, so the take has to push it aside instead of
    // finding the paws idle.
    world.Run(0.2);
    EXPECT_TRUE(ability->running());
    world.paws->InteractWith(Ref<IInteractable>(world.ball));
    world.Frames(2);
    EXPECT_FALSE(ability->running());
    // Back to 0 shows that the bag was told of the end, not just dropped.
    EXPECT_EQ(bag->pairings, 0) << "once its time is over, it would open the paws";
    EXPECT_TRUE(world.RunUntil(2, [&] { return world.paws->CurrentItem() == world.ball; }));
}

TEST(PlayAnimationAbility, LeavesTheClickToWhatLiesBeforeThePartner) {
    PawsWorld world;
    const Vec3 eye = world.Find("PlayerCamera")->Position();
    const Ref<Entity> bag = Entity::New("Bag");
    bag->Add<PunchedBag>();
    bag->Add<SphereCollider>()->SetSphere(Vec3(0), 0.2f);
    bag->SetPosition(eye + FORWARD * 2.0f);
    // Keeps the ball hanging in the air on the line of sight while LookAt runs its frames.
    world.ball->Get<RigidBody>()->SetKinematic(true);
    // Ball and bag lie on one line from the eye, at 1.5 and 2 units. The bag's sphere begins at
    // 1.8, behind the middle of the ball, so aiming at the bag meets the ball first.
    world.ball->GetEntity().SetPosition(eye + FORWARD * 1.5f);
    world.LookAt(bag->Position());
    EXPECT_TRUE(world.Find<InteractionCommunicator>("Player")->ActiveInterface == Ref<IInteractable>(world.ball));
}
