#pragma once
#include "devpanel/DevMenu.h"

namespace Probeway::AutoTests {

enum class TestResult { NotStarted, InProgress, Failed, Success, Stopped };
DESCRIBE_ENUM(TestResult, NotStarted, InProgress, Failed, Success, Stopped)

/// Base class of a test, a group and a queue, as their widgets see them.
class Runnable : public Object {
public:
    TestResult Result() const { return result; }
    /// Raises the event even if the state does not change.
    void SetState(TestResult state) {
        result = state;
        OnStateChanged.Raise();
    }
    void Print(const std::string& message) { PrintMessage.Raise(message); }
    virtual void Run() = 0;
    virtual void Stop() = 0;
    virtual bool HasTests() const { return true; }

    Event<> OnStateChanged;
    Event<const std::string&> PrintMessage;
    bool AutoStart = false;

protected:
    explicit Runnable(DevPanel::DevMenu& devMenu) : DevMenu(&devMenu) {}
    Ref<DevPanel::DevMenu> DevMenu;
    TestResult result = TestResult::NotStarted;
};

/// A test that runs inside the game. It can look at everything and wait for things to happen.
class RunnableTest : public Runnable {
public:
    RunnableTest(DevPanel::DevMenu& devMenu, std::string name) : Runnable(devMenu), Name(std::move(name)) {}

    /// Starts the test, or restarts it if it is running.
    void Run() override;
    void Stop() override;
    std::string Name;

protected:
    virtual void OnBeforeRun() {}
    /// The test itself. It reports its result with `SetState` and details with `Print`. The default fails after one
    /// frame.
    virtual Routine Job();

private:
    RoutineHandle job;
};

/// Runs all its tests at the same time.
class TestsGroup final : public Runnable {
public:
    TestsGroup(DevPanel::DevMenu& devMenu, std::vector<Ref<RunnableTest>> tests);
    const std::vector<Ref<RunnableTest>>& Tests() const { return tests; }
    void RunAll();
    void StopAll();
    /// Computes the group's result from those of its tests.
    void UpdateState();
    void Run() override { RunAll(); }
    void Stop() override { StopAll(); }
    bool HasTests() const override { return !tests.empty(); }

private:
    std::vector<Ref<RunnableTest>> tests;
};

/// Runs its tests one after another, until one fails.
class TestsQueue final : public Runnable {
public:
    TestsQueue(DevPanel::DevMenu& devMenu, std::vector<Ref<RunnableTest>> tests);
    const std::vector<Ref<RunnableTest>>& Tests() const { return tests; }
    void Run() override;
    void Stop() override;
    bool HasTests() const override { return !tests.empty(); }

private:
    void TryRunNextTest();
    void Break(TestResult state);
    void OnTestChanged(Ref<RunnableTest> test);

    std::vector<Ref<RunnableTest>> tests;
    size_t next = 0;  // index of the next test
    bool isRunning = false;
    Ref<RunnableTest> currentTest;
};

}  // namespace Probeway::AutoTests
