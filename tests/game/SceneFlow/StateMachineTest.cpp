#include <gtest/gtest.h>

#include "game/SceneFlow/Runner.h"
#include "game/SceneFlow/SceneStates.h"
#include "tests/game/GameWorld.h"

using namespace Quarlo::Core;

namespace {

/// Writes down when it is entered and left, and never ends by itself.
class DiaryState final : public AbstractState {
public:
    DiaryState(const char* name, std::string& diary) : diary(diary) { Name = name; }
    void Enter() override { diary += Name + "( "; }
    Routine Execute() override {
        for (;;) AWAIT(NextFrame());
    }
    void Exit() override { diary += ")" + Name + " "; }

private:
    std::string& diary;
};

}  // namespace

TEST(SceneFlow, LeavesAStateThroughItsLinks) {
    GameWorld world;
    std::string diary;
    const auto state = [&](const char* name) { return std::make_shared<DiaryState>(name, diary); };
    const auto day = state("day"), dusk = state("dusk"), night = state("night");
    const Ref<GameEvent> owl = Assets::Make<GameEvent>("Owl");
    day->AddLink(std::make_shared<Link>(dusk));
    dusk->AddLink(std::make_shared<EventLink>(owl, night));
    owl->Raise();  // while nobody listens

    StateMachine machine;
    EXPECT_THROW(machine.Skip(), std::logic_error);
    EXPECT_THROW(machine.SetCurrentState(nullptr), std::invalid_argument);
    machine.Run(day);
    world.Frames(3);
    EXPECT_EQ(diary, "day( )day dusk( ");
    owl->Raise();
    world.Frames(2);
    EXPECT_EQ(machine.CurrentState(), night);
    machine.Stop();
    EXPECT_EQ(diary, "day( )day dusk( )dusk night( )night ");
    EXPECT_FALSE(machine.IsRunning());
    Assets::Forget();
}

TEST(SceneFlow, StatesWaitOnTheGamesClockAndHoldIt) {
    GameWorld world;
    StateMachine machine;
    int calls = 0;
    const auto wait = std::make_shared<DelayState>(0.5f);
    const auto pause = std::make_shared<PauseState>(Callback<>(&machine, [&] { ++calls; }));
    machine.SetCurrentState(pause);
    EXPECT_EQ(Time::Scale(), 0);
    EXPECT_EQ(calls, 1);
    machine.SetCurrentState(wait);
    EXPECT_EQ(Time::Scale(), 1) << "the pause was skipped";
    const auto after = std::make_shared<State>(Callback<>(&machine, [&] { ++calls; }));
    machine.SetCurrentState(after);
    world.Frames(2);
    EXPECT_EQ(calls, 2);
}

TEST(SceneFlow, SwapsScenesBesideTheFirstOne) {
    GameWorld world;
    SceneController scenes("test");
    const auto play = [&](Routine routine) {
        const RoutineHandle running = StartTask(nullptr, std::move(routine));
        EXPECT_TRUE(world.RunUntil(5, [&] { return !running.Running(); }));
    };
    play(scenes.LoadNewScene("garden"));
    EXPECT_TRUE(Scenes::IsLoaded("garden"));
    play(scenes.LoadNewScene("attic"));
    EXPECT_FALSE(Scenes::IsLoaded("garden"));
    play(scenes.UnloadLastScene());
    play(scenes.UnloadLastScene());
    EXPECT_FALSE(Scenes::IsLoaded("attic"));
    EXPECT_TRUE(Scenes::IsLoaded("test")) << "the first one always stays";
}

TEST(SceneFlow, QualityIsKeptOverRestarts) {
    using namespace Quarlo::Runner;
    GameWorld world;
    Entity::New("Saves")->Add<SaveManager>();
    const Ref<Entity> first = Entity::New("Quality");
    first->Add<QualityManager>()->SetQualityLevel(1);
    Destroy(first);
    world.Frames(2);
    EXPECT_EQ(Entity::New("Quality")->Add<QualityManager>()->QualityLevel(), 1);
}
