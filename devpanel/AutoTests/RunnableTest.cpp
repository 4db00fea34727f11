/*
 * Runs tests as routines of the developer menu: alone, all together or one after another. A test
 * reports through SetState, and its event drives the rest. The group recomputes its result from
 * all its tests, while the queue listens to its current test to start the next one or to end.
 * Messages are passed up in the same way.
 */
#include "devpanel/AutoTests/RunnableTest.h"

#include <algorithm>

namespace Probeway::AutoTests {

// ---- one test ----

void RunnableTest::Run() {
    // An earlier job may still be running during OnBeforeRun; it is stopped right after.
    // InProgress is set before the new job starts, so that a result from that job is not
    // overwritten.
    OnBeforeRun();
    job.Stop();
    SetState(TestResult::InProgress);
    job = DevMenu->StartRoutine(Job());
}

void RunnableTest::Stop() {
    job.Stop();
    job = {};
    SetState(TestResult::Stopped);
}

Routine RunnableTest::Job() {
    AWAIT(NextFrame());
    SetState(TestResult::Failed);
}

// ---- all at once ----

TestsGroup::TestsGroup(DevPanel::DevMenu& devMenu, std::vector<Ref<RunnableTest>> list)
    : Runnable(devMenu), tests(std::move(list)) {
    for (const Ref<RunnableTest>& test : tests) {
        test->PrintMessage.Add(
            Callback<const std::string&>(this, [this](const std::string& message) { Print(message); }));
        test->OnStateChanged.Add(this, &TestsGroup::UpdateState);
    }
}

void TestsGroup::RunAll() {
    for (const Ref<RunnableTest>& test : tests) test->Run();
    // Needed for an empty group, where no test raises an event: zero of zero tests are NotStarted,
    // so that is the result.
    UpdateState();
}

void TestsGroup::StopAll() {
    for (const Ref<RunnableTest>& test : tests) test->Stop();
    SetState(TestResult::Stopped);
}

void TestsGroup::UpdateState() {
    const auto count = [&](TestResult wanted) {
        return size_t(std::count_if(tests.begin(), tests.end(),
                                    [wanted](const Ref<RunnableTest>& test) { return test->Result() == wanted; }));
    };
    // The first rule that fits wins. Two Success and one Stopped among three tests give Success,
    // because 2 + 1 = 3; two Success and one NotStarted give Stopped.
    if (count(TestResult::InProgress) > 0) return SetState(TestResult::InProgress);
    if (count(TestResult::Failed) > 0) return SetState(TestResult::Failed);
    if (count(TestResult::Success) > 0 && count(TestResult::Success) + count(TestResult::Stopped) == tests.size())
        return SetState(TestResult::Success);
    SetState(count(TestResult::NotStarted) == tests.size() ? TestResult::NotStarted : TestResult::Stopped);
}

// ---- one after another ----

TestsQueue::TestsQueue(DevPanel::DevMenu& devMenu, std::vector<Ref<RunnableTest>> list)
    : Runnable(devMenu), tests(std::move(list)) {
    for (const Ref<RunnableTest>& test : tests) {
        test->OnStateChanged.Add(Callback<>(this, [this, test] { OnTestChanged(test); }));
        test->PrintMessage.Add(Callback<const std::string&>(this, [this, test](const std::string& message) {
            if (isRunning && test == currentTest) Print(message);
        }));
    }
}

void TestsQueue::Run() {
    // Set without an event. The first test causes one through OnTestChanged when it turns
    // InProgress.
    result = TestResult::InProgress;
    next = 0;
    isRunning = true;
    TryRunNextTest();
}

void TestsQueue::TryRunNextTest() {
    if (next >= tests.size()) return Break(TestResult::Success);
    // Both currentTest and next must be set before Run, because Run raises events that lead back
    // into OnTestChanged.
    currentTest = tests[next++];
    currentTest->Run();
}

/// Only reacts to the queue's current test. A tester may also run the other tests alone.
void TestsQueue::OnTestChanged(Ref<RunnableTest> test) {
    if (!isRunning || test != currentTest) return;
    if (test->Result() == TestResult::Success) return TryRunNextTest();
    if (test->Result() != TestResult::InProgress) return Break(test->Result());
    OnStateChanged.Raise();
}

void TestsQueue::Break(TestResult state) {
    // Cleared before the event, so that a listener which starts the queue again does not have its
    // new run switched off.
    isRunning = false;
    SetState(state);
}

void TestsQueue::Stop() {
    if (isRunning && currentTest) currentTest->Stop();  // this also ends the queue
    result = TestResult::Stopped;
}

}  // namespace Probeway::AutoTests
