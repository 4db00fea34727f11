#pragma once
#include "devpanel/AutoTests/RunnableTest.h"
#include "devpanel/Widgets/GroupWidget.h"

namespace Probeway::DevPanel {

/// What the widget of a test shows: its result, its last message, and a button that runs or stops it.
class RunnableView {
public:
    /// "Run", "Stop", or the reason why the test cannot run.
    std::string caption, toggleLabel;
    Color toggleBackground;
    bool isSuccess = false;

    void UpdateView(const AutoTests::Runnable* model, const char* noTests);
    /// Logs an error when there is nothing to run.
    static void ClickButton(AutoTests::Runnable* model, const Widget& widget, const char* noTests);
    static std::string LabelOf(const std::string& name, const std::string& message);
};

class RunnableTestWidget final : public Widget {
public:
    static Ref<RunnableTestWidget> Create(DevMenu& devMenu, Ref<AutoTests::RunnableTest> test,
                                          Ref<GroupWidget> group = nullptr, std::optional<bool> autoStart = {},
                                          bool useDefaultColors = false);
    void SetTest(Ref<AutoTests::RunnableTest> newTest);
    void PrintMessage(const std::string& message);
    void UpdateView();
    void ClickButton();

    void Initialize(Section& section) override;
    bool UseDefaultColors() const override { return false; }
    std::string Caption() const override { return test ? test->Name : ""; }
    Node Shown() const override { return view.toggleLabel; }
    RunnableView view;

private:
    Ref<AutoTests::RunnableTest> test;
};

/// A heading with its tests below. `Model` is TestsGroup or TestsQueue.
template <class Model> class TestsWidget final : public GroupWidget {
public:
    static Ref<TestsWidget> Create(DevMenu& devMenu, const std::string& label, Ref<GroupWidget> group, bool autoStart,
                                   bool useDefaultColors, const std::vector<Ref<AutoTests::RunnableTest>>& tests);
    static Ref<TestsWidget> Create(DevMenu& devMenu, const std::string& label, Ref<GroupWidget> group, bool autoStart,
                                   const std::vector<Ref<AutoTests::RunnableTest>>& tests) {
        return Create(devMenu, label, group, autoStart, false, tests);
    }
    void PrintMessage(const std::string& message) { label = RunnableView::LabelOf(defaultLabel, message); }
    void UpdateView();
    void ClickButton();

    void Initialize(Section& section) override;
    bool UseDefaultColors() const override { return false; }
    std::string Caption() const override { return defaultLabel; }
    Node Shown() const override { return view.toggleLabel; }
    RunnableView view;

private:
    std::unique_ptr<Model> model;
    std::string defaultLabel;
};
using TestsGroupWidget = TestsWidget<AutoTests::TestsGroup>;
using TestsQueueWidget = TestsWidget<AutoTests::TestsQueue>;

}  // namespace Probeway::DevPanel
