/*
 * Runs tutorials through a controller and checks the order of their stages and the events for done
 * and broken ones. The world puts three tutorials into the settings before the controller
 * launches: the first has the stages, the other two have none and share an id. A test stage ends
 * when `End` gives it a result, which a later update picks up, and it can also stop its own
 * tutorial from inside `OnUpdate` or `Deinitialize`.
 */
#include <gtest/gtest.h>

#include "engine/platform/Preferences.h"
#include "general/TutorialSystem/TutorialController.h"
#include "tests/PlayWorld.h"

using namespace Module::General::TutorialSystem;

namespace {

// The using declarations make these members public, so that the tests can call them.
class TestTutorial final : public TutorialBehavior {
public:
    using TutorialBehavior::Begin;
    using TutorialBehavior::IsTutorialCompleted;
    using TutorialBehavior::Stop;
};
/// A stage that ends when the test says so. Counts how often it began and ended.
class TestStage final : public TutorialStage {
public:
    void OnInitialized() override { ++begun; }
    void Deinitialize() override {
        ++ended;
        // The reference is cleared before `Stop` runs, so that stopping cannot be asked for again
        // if it leads back here.
        if (givesUpAtEnd) std::exchange(givesUpAtEnd, nullptr)->Stop();
    }
    StageState OnUpdate() override {
        if (!givesUp) return Result;
        // The failure is returned when the tutorial has already been stopped, and it must not
        // start the next stage.
        std::exchange(givesUp, nullptr)->Stop();
        return StageState::Failure;
    }
    void End(StageState how) { Result = how; }
    int begun = 0, ended = 0;
    Ref<TestTutorial> givesUp, givesUpAtEnd;  // tutorials that it stops at the next check, or at its end
};
REGISTER(TestStage, TutorialStage)
REGISTER(TestTutorial, TutorialBehavior)

struct TutorialWorld : PlayWorld {
    TutorialWorld() {
        Preferences::Open("");
        Assets::Forget();
        for (const char* id : {"first", "second", "second"}) {
            // The number keeps the asset names apart where ids repeat: first0, second1, second2.
            const Ref<TestTutorial> one = Assets::Make<TestTutorial>(id + std::to_string(tutorials.size()));
            one->id = id;
            tutorials.push_back(one);
        }
        // `stage` refers to the array element itself, so the pointer difference is its index, 0 to
        // 2, and the assignment fills the array.
        for (Ref<TestStage>& stage : stages)
            tutorials[0]->stages.push_back(stage = Assets::Make<TestStage>("stage" + std::to_string(&stage - stages)));
        // The list is now stage 0, an empty entry, stage 1, stage 2.
        tutorials[0]->stages.insert(tutorials[0]->stages.begin() + 1, nullptr);
        for (const Ref<TestTutorial>& one : tutorials) TutorialSettings::Instance()->behaviors.push_back(one);
        controller = Entity::New("Tutorials")->Add<TutorialController>();
        controller->OnLaunch();
        controller->OnTutorialDone.Add(
            Callback<const std::string&>(controller.Get(), [this](const std::string& id) { told += id + " done "; }));
        controller->OnTutorialBreak.Add(
            Callback<const std::string&>(controller.Get(), [this](const std::string& id) { told += id + " broken "; }));
    }
    std::vector<Ref<TestTutorial>> tutorials;
    Ref<TestStage> stages[3];
    Ref<TutorialController> controller;
    std::string told;
};

}  // namespace

TEST(TutorialSystem, PlaysItsStagesOneAfterAnother) {
    TutorialWorld world;
    world.tutorials[0]->Begin();
    // The first one is still running, so this one is refused.
    world.tutorials[1]->Begin();
    EXPECT_TRUE(world.Logged("Tutorial with id \"first\" already launched."));
    world.stages[0]->End(StageState::Failure);
    world.Frames(2);
    EXPECT_EQ(world.stages[1]->begun, 1) << "a failure ends a stage, too, and an empty one is skipped";
    world.tutorials[0]->Stop();
    EXPECT_EQ(world.stages[1]->ended, 1);
    world.tutorials[0]->Begin();
    EXPECT_EQ(world.stages[0]->begun, 2) << "from the beginning";
    for (const Ref<TestStage>& stage : world.stages) {
        stage->End(StageState::Success);
        world.Frames(2);
    }
    EXPECT_EQ(world.told, "first broken first done ");
    EXPECT_TRUE(world.tutorials[0]->IsTutorialCompleted());
    // The third tutorial has the same id as the second.
    EXPECT_TRUE(world.Logged("is taken already"));
    world.tutorials[1]->Begin();
    EXPECT_EQ(world.told, "first broken first done second done ") << "without stages it is over at once";
}

TEST(TutorialSystem, AStageMayBreakItsOwnTutorialOff) {
    TutorialWorld world;
    const Ref<TestTutorial> tutorial = world.tutorials[0];
    const Ref<TestStage> first = world.stages[0], second = world.stages[1];
    // With 0 the stage gives up during `Begin` itself, since the reference is cleared again before
    // a frame runs. With 2 it plays two frames first and gives up at the next check.
    for (const int framesBefore : {0, 2}) {
        SCOPED_TRACE(framesBefore);
        // The same stage serves both rounds, so its counts start anew.
        first->begun = first->ended = 0;
        if (framesBefore == 0) first->givesUp = tutorial;
        tutorial->Begin();
        world.Frames(framesBefore);
        first->givesUp = framesBefore > 0 ? tutorial : nullptr;
        world.Frames(2);
        EXPECT_EQ(first->begun, 1);
        EXPECT_EQ(first->ended, 1);
        EXPECT_EQ(second->begun, 0) << "nothing follows";
    }
    tutorial->Begin();
    EXPECT_EQ(first->begun, 2) << "from the beginning";
    first->givesUpAtEnd = tutorial;
    first->End(StageState::Success);
    world.Frames(2);
    // One more than the loop left: stopping from within `Deinitialize` must not end the stage a
    // second time.
    EXPECT_EQ(first->ended, 2);
    EXPECT_EQ(second->begun, 0);
    tutorial->Begin();
    EXPECT_EQ(first->begun, 3) << "from the beginning";
}
