/*
 * Shows tests in the developer panel and lets a tester run or stop them. A widget subscribes to
 * its model: a change of state recomputes caption, label and colour, and a message replaces the
 * text below the name. A click goes back to the model as Run or Stop. Group and queue widgets
 * first build a child widget for each test and then a model over the same tests, so that a test
 * informs both its own widget and the model.
 */
#include "devpanel/AutoTests/TestWidgets.h"

#include "devpanel/Widgets/Create.h"

namespace Probeway::DevPanel {

using AutoTests::Runnable;
using AutoTests::RunnableTest;
using AutoTests::TestResult;

REGISTER(Probeway::DevPanel::RunnableTestWidget, Probeway::DevPanel::Widget)
REGISTER(Probeway::DevPanel::TestsGroupWidget, Probeway::DevPanel::GroupWidget)
REGISTER(Probeway::DevPanel::TestsQueueWidget, Probeway::DevPanel::GroupWidget)

// ---- how a result looks ----

static Color ColorOfResult(TestResult result) {
    switch (result) {
        case TestResult::NotStarted: return {1, 1, 1, 1};
        case TestResult::InProgress: return {1, 235 / 255.0f, 4 / 255.0f, 1};
        case TestResult::Failed: return {1, 0, 0, 1};
        case TestResult::Success: return {0, 1, 0, 1};
        case TestResult::Stopped: return {0.5f, 0.5f, 0.5f, 1};
    }
    // Reached only by a value outside the enum, since each named result returns above.
    return {1, 0, 1, 1};
}

void RunnableView::UpdateView(const Runnable* model, const char* noTests) {
    // A missing model and a model without tests look alike: the caption gives the reason, and the
    // label is "Error" on red, whatever the model's result is.
    const bool isThere = model && model->HasTests();
    caption = !isThere ? noTests : model->Result() == TestResult::InProgress ? "Stop" : "Run";
    toggleLabel = isThere ? EnumName(model->Result()) : "Error";
    toggleBackground = isThere ? ColorOfResult(model->Result()) : Color(1, 0, 0, 1);
    isSuccess = isThere && model->Result() == TestResult::Success;
}

void RunnableView::ClickButton(Runnable* model, const Widget& widget, const char* noTests) {
    if (!model || !model->HasTests()) return Log::Error(&widget, noTests);
    // Only InProgress leads to Stop. After any other result, Success and Failed included, a click
    // runs the model again.
    if (model->Result() == TestResult::InProgress)
        model->Stop();
    else
        model->Run();
}

std::string RunnableView::LabelOf(const std::string& name, const std::string& message) {
    // An empty message leaves just the bold name. For the name Jump and the message "done", a
    // second line "> done" follows.
    return "<b>" + name + "</b>" + (message.empty() ? "" : "\n> " + message);
}

// ---- one test ----

Ref<RunnableTestWidget> RunnableTestWidget::Create(DevMenu& devMenu, Ref<RunnableTest> test, Ref<GroupWidget> group,
                                                   std::optional<bool> autoStart, bool useDefaultColors) {
    const Ref<RunnableTestWidget> made =
        CreateWidget<RunnableTestWidget>(devMenu, test->Name, group, [&](RunnableTestWidget& widget) {
            if (useDefaultColors) widget.ApplyDefaultColors();
            // An empty autoStart keeps the flag that the test already has. TestsWidget::Create
            // relies on this.
            if (autoStart) test->AutoStart = *autoStart;
            widget.SetTest(test);
        });
    // Started only after SetTest has subscribed the widget, so that it also receives the first
    // change of state and early messages.
    if (made && test->AutoStart) test->Run();
    return made;
}

void RunnableTestWidget::Initialize(Section& section) {
    Widget::Initialize(section);
    UpdateView();
}

void RunnableTestWidget::SetTest(Ref<RunnableTest> newTest) {
    test = newTest;
    test->OnStateChanged.Add(this, &RunnableTestWidget::UpdateView);
    test->PrintMessage.Add(this, &RunnableTestWidget::PrintMessage);
    // The empty message puts the bare name of the new test into the label.
    PrintMessage("");
    UpdateView();
}

void RunnableTestWidget::PrintMessage(const std::string& message) {
    label = RunnableView::LabelOf(test ? test->Name : "", message);
}
void RunnableTestWidget::UpdateView() { view.UpdateView(test.Get(), "No Test!"); }
void RunnableTestWidget::ClickButton() { RunnableView::ClickButton(test.Get(), *this, "There is no assigned test!"); }

// ---- several ----

template <class Model>
Ref<TestsWidget<Model>> TestsWidget<Model>::Create(DevMenu& devMenu, const std::string& label, Ref<GroupWidget> group,
                                                   bool autoStart, bool useDefaultColors,
                                                   const std::vector<Ref<RunnableTest>>& tests) {
    const Ref<TestsWidget> made = CreateWidget<TestsWidget>(devMenu, label, group, [&](TestsWidget& widget) {
        if (useDefaultColors) widget.ApplyDefaultColors();
        widget.defaultLabel = label;
    });
    if (!made) return nullptr;
    for (size_t i = 0; i < tests.size(); ++i) {
        // Keeps RunnableTestWidget::Create below from starting the test. Here only the model
        // decides when its tests run.
        tests[i]->AutoStart = false;
        // The name must change before the child widget is created, which takes its label from it.
        // Numbers start at 0, so a first test named Jump becomes "0. Jump".
        if constexpr (std::is_same_v<Model, AutoTests::TestsQueue>)
            tests[i]->Name = Format("{0}. {1}", int(i), tests[i]->Name);
        made->AddNestedWidget({RunnableTestWidget::Create(devMenu, tests[i], nullptr, {}, useDefaultColors)});
    }
    made->model = std::make_unique<Model>(devMenu, tests);
    made->model->AutoStart = autoStart;
    made->model->OnStateChanged.Add(made.Get(), &TestsWidget::UpdateView);
    made->model->PrintMessage.Add(made.Get(), &TestsWidget::PrintMessage);
    made->PrintMessage("");
    // Comes after both subscriptions, so that the widget hears the events of this first run.
    if (autoStart) made->model->Run();
    // Without autoStart the model has raised no event yet, so the view has to be filled from it
    // here.
    made->UpdateView();
    return made;
}

template <class Model> void TestsWidget<Model>::Initialize(Section& section) {
    GroupWidget::Initialize(section);
    UpdateView();
}
template <class Model> void TestsWidget<Model>::UpdateView() { view.UpdateView(model.get(), "No Tests!"); }
template <class Model> void TestsWidget<Model>::ClickButton() {
    RunnableView::ClickButton(model.get(), *this, "There is no assigned tests!");
    // TestsQueue sets its result directly in Run and Stop, without an event at that point, so the
    // view is also renewed after the click.
    UpdateView();
}

// The template's bodies are in this .cpp, so both versions must be instantiated here for other
// sources to link. A further model type needs its own line.
template class TestsWidget<AutoTests::TestsGroup>;
template class TestsWidget<AutoTests::TestsQueue>;

}  // namespace Probeway::DevPanel
