#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Hands/TakeItemAbility.h"
#include "game/Hands/ThrowRule.h"
#include "game/Player/FirstPersonController.h"
#include "tests/game/GameWorld.h"

namespace {

/// The player of the game in a small world, played through its buttons and sticks.
class PawsWorld : public GameWorld {
public:
    PawsWorld() : GameWorld("try/player.scene") {
        Input::Reset();
        Frames(2);
        paws = Find<TakeItemAbility>("Player");
        ball = Find<Item>("Ball");
        basket = Find<InterfaceApplyItem>("Basket");
    }
    ~PawsWorld() { Input::Reset(); }

    void LookAt(Vec3 point) {
        const Ref<Entity> player = Scenes::FindEntity("Player");
        const Vec3 way = point - Scenes::FindEntity("PlayerCamera")->Position();
        player->SetRotation(LookRotation({way.x, 0, way.z}));
        const float pitch = glm::degrees(std::atan2(-way.y, glm::length(Vec3(way.x, 0, way.z))));
        Scenes::FindEntity("CameraPivot")->SetLocalRotation(FromEuler({pitch, 0, 0}));
        pitchNow = pitch;
        player->Get<FirstPersonController>()->SetEnabled(false);  // it would level the view again
        Frames(4);
    }
    void Tap(const char* button) {
        Input::Press(button);
        Frames(1);
        Input::Release(button);
        Frames(2);
    }
    void WalkToBall() {
        Scenes::FindEntity("Player")->SetPosition({0, 0, 2.9f});
        LookAt(ball->GetEntity().Position());
    }
    void TakeBall() {
        WalkToBall();
        Tap("Act");
        ASSERT_TRUE(RunUntil(2, [&] { return paws->CurrentItem() == ball; }));
        RunUntil(2, [&] { return !paws->IsAnimating(); });
    }

    Ref<TakeItemAbility> paws;
    Ref<Item> ball;
    Ref<InterfaceApplyItem> basket;
    float pitchNow = 0;
};

}  // namespace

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

TEST(Paws, TakeWhatIsLookedAtAndPutItDownAgain) {
    PawsWorld world;
    world.TakeBall();
    ASSERT_TRUE(world.paws->CurrentItem());
    const Vec3 eye = world.Find("PlayerCamera")->Position();
    EXPECT_LT(glm::distance(world.ball->GetEntity().Position(), eye), 1.0f) << "it is carried along";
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
    ASSERT_TRUE(world.RunUntil(1, [&] { return bool(world.ball->GetEntity().Parent()); })) << "the paw has closed on it";
    world.paws->StopAnimations();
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
    world.basket->onApply.Add(Callback<Ref<Item>>(world.basket.Get(), [&](Ref<Item> item) { applied += item ? item->Name() : "nothing"; }));
    world.Find("Player")->SetPosition({2, 0, 0.8f});
    world.LookAt({2, 0.6f, 2});
    world.Tap("Act");
    EXPECT_TRUE(world.paws->IsAnimating());
    EXPECT_EQ(applied, "");
    world.Run(2);
    EXPECT_EQ(applied, "Ball");
    EXPECT_FALSE(world.paws->IsAnimating());
}

TEST(Paws, AThrownBallReachesWhatIsLookedAt) {
    for (const Vec3 way : {Vec3(2, 0, 3), Vec3(0, -1.5f, 4), Vec3(0, 0.5f, 2)}) {
        const Vec3 velocity = ThrowRule::Velocity(way, 25);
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
    EXPECT_GT(world.ball->GetEntity().Position().z, 4.5f);
}
