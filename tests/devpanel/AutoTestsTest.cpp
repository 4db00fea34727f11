/*
 * Runs pretend exams, whose results are set beforehand, through a queue, a group and the panel's
 * widgets. The queue takes them in order and stops at a failure, while the group works out its
 * result from the states of its tests. Each exam counts its runs, which shows whether it was
 * started at all.
 */
#include <gtest/gtest.h>

#include "devpanel/AutoTests/TestWidgets.h"
#include "tests/devpanel/PanelWorld.h"

using namespace Probeway;
using AutoTests::RunnableTest;
using AutoTests::TestResult;

namespace {

/// Ends with the given result, a frame after it began.
class PaperExam final : public RunnableTest {
public:
    PaperExam(DevPanel::DevMenu& menu, const char* name, TestResult outcome)
        : RunnableTest(menu, name), outcome(outcome) {}
    int runs = 0;
    TestResult outcome;

protected:
    Routine Job() override {
        // Counted before the wait, so an exam that was begun but never finished shows up as well.
        ++runs;
        AWAIT(NextFrame());
        Print("ink dries");
        SetState(outcome);
    }
};

struct ExamWorld : PanelWorld {
    PaperExam good{*menu, "good", TestResult::Success}, bad{*menu, "bad", TestResult::Failed},
        last{*menu, "last", TestResult::Success};
    // Declared after the exams because it points to them, and members are set up in the order of
    // their declaration.
    std::vector<Ref<RunnableTest>> all{&good, &bad, &last};
};

}  // namespace

TEST(AutoTests, AQueueStopsAtTheFirstFailureAndBeginsAnew) {
    ExamWorld world;
    AutoTests::TestsQueue queue(*world.menu, world.all);
    queue.Run();
    // More frames than the two exams need, so that `last` would have had time to begin if the
    // queue went on.
    world.Frames(6);
    EXPECT_EQ(queue.Result(), TestResult::Failed);
    EXPECT_EQ(world.last.runs, 0);

    world.bad.outcome = TestResult::Success;
    world.bad.Run();  // runs alone, so the queue does not go on
    world.Frames(3);
    EXPECT_EQ(world.last.runs, 0);
    EXPECT_EQ(queue.Result(), TestResult::Failed);

    queue.Run();
    world.Frames(8);
    EXPECT_EQ(queue.Result(), TestResult::Success);
    // Once in each round: the second Run starts from the first exam, not from the one that failed.
    EXPECT_EQ(world.good.runs, 2);
    EXPECT_EQ(world.last.runs, 1);
}

TEST(AutoTests, AGroupIsWhatItsTestsAre) {
    ExamWorld world;
    AutoTests::TestsGroup group(*world.menu, {&world.good, &world.last});
    world.good.Run();
    EXPECT_EQ(group.Result(), TestResult::InProgress);
    world.Frames(3);
    EXPECT_EQ(group.Result(), TestResult::Stopped) << "one never ran";
    // `last` has still not run, yet stopping it turns the group's result from Stopped to Success.
    world.last.Stop();
    EXPECT_EQ(group.Result(), TestResult::Success);
}

TEST(AutoTests, WidgetsRunThemAndSayWhatCameOfIt) {
    ExamWorld world;
    world.menu->BeginGroup("Auto Tests");
    DevPanel::TestsQueueWidget::Create(*world.menu, "Exams", nullptr, false, world.all);
    const Ref<DevPanel::TestsGroupWidget> none =
        DevPanel::TestsGroupWidget::Create(*world.menu, "None", nullptr, false, {});
    world.Play("panel press Exams\nframes 8\nexpect panel Exams == Failed");
    // Names get their place in the list, counted from 0, so the second exam becomes number 1.
    EXPECT_EQ(world.bad.Name, "1. bad");
    // A group without tests answers a click with a log line and a new caption.
    none->ClickButton();
    EXPECT_TRUE(world.Logged("There is no assigned tests!"));
    EXPECT_EQ(none->view.caption, "No Tests!");
}
