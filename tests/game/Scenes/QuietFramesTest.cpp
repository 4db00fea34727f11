#include <gtest/gtest.h>

#include <set>
#include <tuple>

#include "engine/input/Input.h"
#include "engine/physics/RigidBody.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Window.h"
#include "engine/render/Renderer.h"
#include "game/Common/SceneObject.h"
#include "game/Common/StringConstants.h"
#include "game/Pets/PetsManager.h"
#include "game/Player/FirstPersonController.h"
#include "game/Saving/PrefsSaveService.h"
#include "game/Saving/SaveHolder.h"
#include "game/Views/UIManager.h"
#include "tests/Allocations.h"
#include "tests/PlayWorld.h"
#include "tests/game/RunningGame.h"

using Quarlo::Core::UIManager;

namespace {

/// A save service that counts new values. Setting a value again before the next save needs no memory, so that does not
/// count.
struct WatchedSaves final : Game::SaveServiceSystem::PrefsSaveService {
    int news = 0;

    /// Replaces the game's save service.
    static std::shared_ptr<WatchedSaves> Install() {
        const auto watched = std::make_shared<WatchedSaves>();
        SaveHolder::SaveService()->Save(true);
        watched->OnBeforeSave = SaveHolder::SaveService()->OnBeforeSave;
        SaveHolder::SetSaveService(watched);
        return watched;
    }
    void Save(bool ignoreEnabled) override {
        PrefsSaveService::Save(ignoreEnabled);
        written.clear();
        ++news;
    }
    void SetString(const std::string& key, const std::string& value) override {
        Note(key), PrefsSaveService::SetString(key, value);
    }
    void SetInt(const std::string& key, int value) override { Note(key), PrefsSaveService::SetInt(key, value); }
    void SetFloat(const std::string& key, float value) override { Note(key), PrefsSaveService::SetFloat(key, value); }

private:
    void Note(const std::string& key) { news += written.insert(key).second; }
    std::set<std::string> written;
};

/// Runs so many frames and expects that the quiet ones allocate no memory. A frame is not quiet when something is
/// created, destroyed, enabled or disabled, when a line is logged, a new value is saved, or a model or picture is drawn
/// for the first time. The frame after that is not quiet either, because new objects start in it. Everything that pets
/// and visitors do counts as quiet.
void ExpectQuiet(PlayWorld& game, WatchedSaves& saves, int frames) {
    int happenings = 0, allocating = 0;
    std::string callers;
    bool isQuiet = false;
    for (int i = 0; i < frames; ++i) {
        const bool wasQuiet = std::exchange(isQuiet, false);
        const auto happened = [&] {
            return std::tuple(Entity::TreeVersion(), game.log.size(), saves.news, Renderer::counts.firstSeen);
        };
        const auto before = happened();
        WatchAllocations();
        game.Frames(1);
        const std::string found = WatchedAllocation();
        isQuiet = happened() == before;
        happenings += !isQuiet;
        if (!isQuiet || !wasQuiet || found.empty()) continue;
        ++allocating;
        callers += found + "\n";
    }
    EXPECT_EQ(Recycled::IS_ON ? allocating : 0, 0) << "these calls do it:\n" << callers;
    EXPECT_LT(happenings, frames / 8) << "what happens is rare, or all this would say nothing";
}

/// The same with drawing, after the models in view are built.
void ExpectQuietPictures(PlayWorld& game, WatchedSaves& saves) {
    const Window window({.width = 160, .height = 90, .isHidden = true});
    game.Frames(60);
    ExpectQuiet(game, saves, 200);
}

}  // namespace

/// Nine pets and the visitors of the park do what they always do: walk, sit, sleep, and begin something else all the
/// time.
TEST(WholeGame, AllocatesNothingWhileNothingHappens) {
    Preferences::Open("");
    Preferences::SetInt(StringConstants::NUM_OPENED_PETS, 7);
    for (int i = 0; i < 7; ++i)
        Preferences::SetString(StringConstants::PET_OPENED_ID + std::to_string(i), "name_pet" + std::to_string(i + 1));
    Preferences::SetInt("ControlsTutorDone", 1);
    Preferences::SetInt("FirstWishesDone", 99);
    PlayWorld game;
    Application::Shutdown();
    ASSERT_TRUE(Application::Start("boot"));
    game.Run(20);
    ASSERT_EQ(PetsManager::Instance()->ActivePets().size(), 9u);

    // With so many pets the player also gets rooms, whose windows open one after the other.
    const Ref<UIManager> views = UIManager::Instance();
    for (int quietSeconds = 0; quietSeconds < 15; ++quietSeconds, game.Run(1))
        if (views->IsShowingSomething()) views->GoBack(), quietSeconds = 0;
    std::string awake;
    for (const Ref<RigidBody>& body : Scenes::FindAll<RigidBody>())
        if (!body->IsKinematic() && !body->IsSleeping()) awake += body->GetEntity().Path() + " ";
    EXPECT_EQ(awake, "") << "what lies still costs nothing";

    const std::shared_ptr<WatchedSaves> saves = WatchedSaves::Install();
    const double start = Time::Now();
    ExpectQuiet(game, *saves, 1200);
    EXPECT_NEAR(Time::Now() - start, 20, 0.5) << "an open window would stop the clock, and nothing would be measured";

    ExpectQuietPictures(game, *saves);

    const SceneLoadRef leave = Scenes::Unload("house"), arrive = Scenes::Load("park", false);
    ASSERT_TRUE(game.RunUntil(20, [&] { return leave->Done() && arrive->Done(); }));
    game.Run(5);
    ExpectQuiet(game, *saves, 1200);
    Input::SetStick("Look", {0.3f, 0}, InputSource::Pad);  // past visitors, who light up, and through others
    game.Run(15);
    ExpectQuiet(game, *saves, 1200);
    Input::SetStick("Look", {0, 0}, InputSource::Pad);
    ExpectQuietPictures(game, *saves);
}

/// A new player looks at a thing that can be used, and at one that an advert unlocks.
TEST_F(RunningGame, AllocatesNothingWhileThePlayerLooksAtSomething) {
    const std::shared_ptr<WatchedSaves> saves = WatchedSaves::Install();
    const Ref<FirstPersonController> player = SceneObject::Find<FirstPersonController>("Player");
    for (const char* name : {"tv", "aquarium"}) {
        SCOPED_TRACE(name);
        const Ref<Entity> thing = Scenes::FindEntity(name);
        const Vec3 before = thing->Position() + thing->Forward() * 1.1f;
        player->LockPosition(Vec3(before.x, 0, before.z), -thing->Forward(), 1.2f, 30, false);
        world->Run(3);
        ExpectQuiet(*world, *saves, 200);
    }
}
