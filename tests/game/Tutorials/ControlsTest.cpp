#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "engine/ui/Interface.h"
#include "game/Player/FirstPersonController.h"
#include "game/Saving/SaveHolder.h"
#include "game/Tutorials/ControlsTutorial.h"
#include "game/Tutorials/FirstWishesTutorial.h"
#include "game/Wishes/WishesManager.h"
#include "tests/game/RunningGame.h"

namespace {

struct FirstMinute : RunningGame {
    void SetUp() override {
        knowsTheGame = false;
        RunningGame::SetUp();
    }
    static bool IsSeen(const char* name) { return bool(Interface::Find(name)); }
    void Push(const char* stick, Vec2 way, float seconds) {
        Input::SetStick(stick, way);
        world->Run(seconds);
        Input::SetStick(stick, Vec2(0));
        world->Frames(2);
    }
};

}  // namespace

TEST_F(FirstMinute, TeachesToLookThenToWalkAndGoes) {
    world->Run(1);
    EXPECT_TRUE(IsSeen("step1Hint/Paw") && IsSeen("Look") && IsSeen("Settings"));
    EXPECT_FALSE(IsSeen("Movement") || IsSeen("Act") || IsSeen("VavezeviProgress") || IsSeen("WalletTickets"));
    Input::SetStick("Look", {0.3f, 0});
    world->Frames(3);
    EXPECT_FALSE(IsSeen("step1Hint/Paw")) << "it does not lie over the thumb";
    Push("Look", {0, 0}, 0.1f);
    EXPECT_TRUE(IsSeen("step1Hint/Paw"));
    Input::CaptureMouse(true);
    world->Frames(3);
    EXPECT_FALSE(IsSeen("step1Hint/Paw")) << "the stick at which it points is not painted";
    Input::CaptureMouse(false);
    Push("Look", {0.5f, 0}, 2.5f);
    EXPECT_TRUE(IsSeen("step2Hint") && IsSeen("Movement"));
    EXPECT_FALSE(IsSeen("step1Hint") || IsSeen("Act"));
    EXPECT_TRUE(ControlsTutorial::IsControlsTutorDone());
    EXPECT_TRUE(IsSeen("AnimationPointer")) << "the pet that says 'Come with me!' walks off behind the player's back";
    Push("Movement", {0, 1}, 1.5f);
    EXPECT_EQ(Scenes::Find<ControlsTutorial>(), nullptr);
    EXPECT_TRUE(IsSeen("Act") && IsSeen("VavezeviProgress") && IsSeen("WalletTickets"));

    SaveHolder::SaveService()->Save(true);
    Start();
    world->Run(1);
    EXPECT_FALSE(IsSeen("step1Hint")) << "nobody is taught twice";
    EXPECT_TRUE(IsSeen("Act"));
}

TEST_F(FirstMinute, KeysDoNotLeadPastTheLessons) {
    world->Run(1);
    const Ref<Entity> player = Scenes::Find<FirstPersonController>()->EntityRef();
    const Vec3 start = player->Position();
    Input::SetAxis("Vertical", 1);  // as a held key does
    world->Run(1);
    EXPECT_LT(glm::distance(player->Position(), start), 0.05f) << "first the player learns to look";
    Push("Look", {0.5f, 0}, 2.5f);
    EXPECT_TRUE(IsSeen("step2Hint"));
    EXPECT_TRUE(world->RunUntil(5, [] { return !Scenes::Find<ControlsTutorial>(); }));
    Input::SetAxis("Vertical", 0);
}

TEST_F(FirstMinute, NobodySetsOutWhileThePlayerLearnsToLook) {
    world->Run(20);
    for (const auto& entry : WishesManager::Instance()->CharactersList()) EXPECT_EQ(entry.currentWish, nullptr);
    Push("Look", {0.5f, 0}, 2.5f);
    EXPECT_TRUE(world->RunUntil(5, [] { return WishesManager::Instance()->WishIsActive("CatFoodWish"); }));
}
