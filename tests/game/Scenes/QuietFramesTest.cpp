#include <gtest/gtest.h>

#include "engine/physics/RigidBody.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Window.h"
#include "engine/render/Renderer.h"
#include "game/Common/SceneObject.h"
#include "game/Common/StringConstants.h"
#include "game/Pets/PetsManager.h"
#include "game/Player/FirstPersonController.h"
#include "game/Views/UIManager.h"
#include "tests/Allocations.h"
#include "tests/PlayWorld.h"
#include "tests/game/RunningGame.h"

using Quarlo::Core::UIManager;

static int QuietFramesOf(PlayWorld& game, int frames) {
    int quiet = 0;
    for (int i = 0; i < frames; ++i) {
        const long before = AllocationCount();
        game.Frames(1);
        quiet += AllocationCount() == before;
    }
    return quiet;
}

/// The same with drawing, after the models in view are built.
static int QuietPicturesOf(PlayWorld& game, int frames) {
    const Window window({.width = 160, .height = 90, .isHidden = true});
    game.Frames(60);
    EXPECT_TRUE(game.RunUntil(60, [] { return Renderer::Get().IsScreenWhole(); }));
    return QuietFramesOf(game, frames);
}

/// A pet that begins something else may allocate; pets that walk, sit and sleep may not, nor anything that runs in every
/// frame or every second: 1200 frames are 20 seconds, so what comes back each second would be found 20 times.
TEST(WholeGame, AllocatesNothingWhileNothingHappens) {
    Preferences::Open("");
    Preferences::SetInt(StringConstants::NUM_OPENED_PETS, 7);
    for (int i = 0; i < 7; ++i) Preferences::SetString(StringConstants::PET_OPENED_ID + std::to_string(i), "name_pet" + std::to_string(i + 1));
    Preferences::SetInt("ControlsTutorDone", 1);
    Preferences::SetInt("FirstWishesDone", 99);
    PlayWorld game;
    Application::Shutdown();
    ASSERT_TRUE(Application::Start("boot"));
    game.Run(20);
    ASSERT_EQ(PetsManager::Instance()->ActivePets().size(), 9u);

    // So many pets have earned rooms, which are shown one after the other.
    const Ref<UIManager> views = UIManager::Instance();
    for (int quietSeconds = 0; quietSeconds < 15; ++quietSeconds, game.Run(1))
        if (views->IsShowingSomething()) views->GoBack(), quietSeconds = 0;
    std::string awake;
    for (const Ref<RigidBody>& body : Scenes::FindAll<RigidBody>())
        if (!body->IsKinematic() && !body->IsSleeping()) awake += body->GetEntity().Path() + " ";
    EXPECT_EQ(awake, "") << "what lies still costs nothing";

    const double start = Time::Now();
    EXPECT_GT(QuietFramesOf(game, 1200), 1200 * 95 / 100);
    EXPECT_NEAR(Time::Now() - start, 20, 0.5) << "an open window would stop the clock, and nothing would be measured";

    EXPECT_GT(QuietPicturesOf(game, 200), 200 * 9 / 10);

    const SceneLoadRef leave = Scenes::Unload("house"), arrive = Scenes::Load("park", false);
    ASSERT_TRUE(game.RunUntil(20, [&] { return leave->Done() && arrive->Done(); }));
    game.Run(5);
    EXPECT_GT(QuietFramesOf(game, 1200), 1200 * 9 / 10) << "in the park, where visitors change their minds more often";
    EXPECT_GT(QuietPicturesOf(game, 200), 200 * 85 / 100);
}

/// A new player, before something that can be used and something that an advert unlocks.
TEST_F(RunningGame, AllocatesNothingWhileThePlayerLooksAtSomething) {
    const Ref<FirstPersonController> player = SceneObject::Find<FirstPersonController>("Player");
    for (const char* name : {"tv", "aquarium"}) {
        SCOPED_TRACE(name);
        const Ref<Entity> thing = Scenes::FindEntity(name);
        const Vec3 before = thing->Position() + thing->Forward() * 1.1f;
        player->LockPosition(Vec3(before.x, 0, before.z), -thing->Forward(), 1.2f, 30, false);
        world->Run(3);
        EXPECT_GT(QuietFramesOf(*world, 200), 150);
    }
}
