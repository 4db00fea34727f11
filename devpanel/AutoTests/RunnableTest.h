#pragma once
#include "devpanel/DevMenu.h"

namespace Probeway::AutoTests {

enum class TestResult { NotStarted, InProgress, Failed, Success, Stopped };
DESCRIBE_ENUM(TestResult, NotStarted, InProgress, Failed, Success, Stopped)

/// What test, group and queue have in common, for their widgets.
class Runnable : public Object {
public:
    TestResult Result() const { return result; }
    /// Also raised when it is what it was.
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

/// A check inside the running game: it may look at everything and wait.
class RunnableTest : public Runnable {
public:
    RunnableTest(DevPanel::DevMenu& devMenu, std::string name) : Runnable(devMenu), Name(std::move(name)) {}

    /// Begins anew when it runs already.
    void Run() override;
    void Stop() override;
    std::string Name;

protected:
    virtual void OnBeforeRun() {}
    /// Says how it went by SetState, and more by Print. This one fails a frame later.
    virtual Routine Job();

private:
    RoutineHandle job;
};

/// All at once.
class TestsGroup final : public Runnable {
public:
    TestsGroup(DevPanel::DevMenu& devMenu, std::vector<Ref<RunnableTest>> tests);
    const std::vector<Ref<RunnableTest>>& Tests() const { return tests; }
    void RunAll();
    void StopAll();
    /// Its result follows from theirs.
    void UpdateState();
    void Run() override { RunAll(); }
    void Stop() override { StopAll(); }
    bool HasTests() const override { return !tests.empty(); }

private:
    std::vector<Ref<RunnableTest>> tests;
};

/// One after another, until one fails.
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
    size_t next = 0;  // in the list
    bool isRunning = false;
    Ref<RunnableTest> currentTest;
};

}  // namespace Probeway::AutoTests
