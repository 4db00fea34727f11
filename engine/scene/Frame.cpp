#include "engine/scene/Frame.h"

#include <algorithm>
#include <vector>

#include "engine/core/Clock.h"
#include "engine/scene/FrameTimes.h"
#include "engine/scene/World.h"

namespace engine {

namespace {

struct StageHook {
    Stage stage;
    int order;
    std::function<void()> run;
};
std::vector<StageHook>& StageHooks() {
    static std::vector<StageHook> hooks;
    return hooks;
}
void RunStage(Stage stage) {
    std::vector<StageHook>& hooks = StageHooks();
    for (size_t i = 0; i < hooks.size(); ++i) {
        if (hooks[i].stage != stage) continue;
        try {
            hooks[i].run();
        } catch (...) {
            LogCurrentException(nullptr, "frame stage");
        }
    }
}

struct LoadHook {
    int order;
    const char* name;
    std::function<void()> run;
};
std::vector<LoadHook>& AllLoadHooks() {
    static std::vector<LoadHook> hooks;
    return hooks;
}

struct ApplicationState {
    bool quitting = false, quitAsked = false, focused = true, wasFocused = false, paused = false;
    int exitCode = 0;
    Event<bool> onFocus, onPause;
    Event<> onQuitting;
};
ApplicationState& App() {
    static ApplicationState state;
    return state;
}

float stepTime = 0;  // scaled time that physics has not made up yet

}  // namespace

void Frame::At(Stage stage, std::function<void()> hook, int order) {
    std::vector<StageHook>& hooks = StageHooks();
    const auto after =
        std::find_if(hooks.begin(), hooks.end(), [&](const StageHook& one) { return one.order > order; });
    hooks.insert(after, {stage, order, std::move(hook)});
}

void Frame::Run(float realSeconds) {
    World& world = World::Get();
    FrameTimes::Begin();
    Time::Advance(std::clamp(realSeconds, 0.0f, LONGEST));
    RunStage(Stage::Notices);
    RunStage(Stage::Pointer);
    FrameTimes::Spent(FramePhase::Outside);
    Scenes::ActivateDue();
    world.RunStarts();
    FrameTimes::Spent(FramePhase::Scenes);

    stepTime += Time::Delta();
    while (stepTime >= Time::STEP - 1e-6f) {
        stepTime -= Time::STEP;
        Time::EnterStep(true);
        world.Tick(Component::TickStep);
        RunStage(Stage::Step);
        Time::EnterStep(false);
    }
    FrameTimes::Spent(FramePhase::Physics);
    world.RunStarts();
    RunStage(Stage::Callbacks);
    world.Tick(Component::TickFrame);
    FrameTimes::Spent(FramePhase::Callbacks);
    RoutineScheduler::StepFrame();
    FrameTimes::Spent(FramePhase::Routines);
    RunStage(Stage::Tweens);
    FrameTimes::Spent(FramePhase::Tweens);
    RunStage(Stage::Animators);
    FrameTimes::Spent(FramePhase::Animators);
    world.Tick(Component::TickLate);
    FrameTimes::Spent(FramePhase::Late);
    RunStage(Stage::Draw);
    FrameTimes::Spent(FramePhase::Drawing);
    RoutineScheduler::StepEndOfFrame();
    world.RunDestructions();
    RunStage(Stage::AfterFrame);
    FrameTimes::Spent(FramePhase::Ending);
    FrameTimes::End();
}

void LoadHooks::Add(int order, const char* name, std::function<void()> hook) {
    std::vector<LoadHook>& hooks = AllLoadHooks();
    // Hooks of the same order are sorted by name. Otherwise the order in which files are linked would decide.
    const auto after = std::find_if(hooks.begin(), hooks.end(), [&](const LoadHook& one) {
        return one.order != order ? one.order > order : std::string_view(one.name) > name;
    });
    hooks.insert(after, {order, name, std::move(hook)});
}

bool Application::Start(const std::string& bootScene) {
    App().quitting = App().quitAsked = App().paused = App().wasFocused = false;
    App().focused = true;
    stepTime = 0;
    return Scenes::LoadBoot(bootScene, [] {
        World::Get().inLoadHooks = true;
        for (const LoadHook& hook : AllLoadHooks()) Guarded(nullptr, hook.name, hook.run);
        World::Get().inLoadHooks = false;
    });
}

void Application::Shutdown() {
    stepTime = 0;  // or the next run's physics would begin earlier or later in its first frame
    App().quitting = true;
    App().onQuitting.RaiseGuarded();
    World::Get().EachComponent([](Component& component) { Guarded(&component, "quit", [&] { component.OnQuit(); }); });
    Scenes::UnloadAll();
    RoutineScheduler::Clear();
    RunStage(Stage::Shutdown);
    App().quitting = false;
}

bool Application::Quitting() { return App().quitting; }
void Application::Quit(int exitCode) {
    App().quitAsked = true;
    App().exitCode = std::max(App().exitCode, exitCode);
}
bool Application::QuitAsked() { return App().quitAsked; }
int Application::ExitCode() { return App().exitCode; }
bool Application::Paused() { return App().paused; }
bool Application::IsLeft() { return App().wasFocused && !App().focused; }

void Application::SetFocused(bool focused) {
    App().wasFocused |= focused;
    if (App().focused == focused) return;
    App().focused = focused;
    World::Get().EachComponent(
        [&](Component& component) { Guarded(&component, "focus", [&] { component.OnFocus(focused); }); });
    App().onFocus.RaiseGuarded(focused);
}
void Application::SetPaused(bool paused) {
    if (App().paused == paused) return;
    App().paused = paused;
    World::Get().EachComponent(
        [&](Component& component) { Guarded(&component, "pause", [&] { component.OnPause(paused); }); });
    App().onPause.RaiseGuarded(paused);
}

Event<bool>& Application::OnFocus() { return App().onFocus; }
Event<bool>& Application::OnPause() { return App().onPause; }
Event<>& Application::OnQuitting() { return App().onQuitting; }

}  // namespace engine
