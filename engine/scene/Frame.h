#pragma once
// The frame, and what comes before the first and after the last.

#include <functional>

#include "engine/core/Callback.h"
#include "engine/core/Reflect.h"

namespace engine {

/// Where other rooms hook in; the stages run in this order.
enum class Stage {
    Notices,     // focus, pause, answers of outside clients, links
    Pointer,     // pointer events of the interface
    Step,        // once per physics step, after the components' step callbacks: simulation, triggers
    Callbacks,   // right before the frame callbacks
    Tweens,      // after frame callbacks, routines and tasks
    Animators,   // state callbacks, clip events, root motion
    Draw,        // layout and drawing, after the late callbacks
    AfterFrame,  // after destructions: nothing of the game runs here
    Shutdown,    // once, after the last scene has gone
};

struct Frame {
    /// `hook` runs in that stage of every frame; hooks of one stage in the order of their `order`.
    static void At(Stage stage, std::function<void()> hook, int order = 0);
    /// One frame. Longer ones are cut, so that a pause of the machine is not a leap.
    static void Run(float realSeconds);
    static constexpr float LENGTH = 1.0f / 60;
    static constexpr float LONGEST = 0.1f;
};

/// Registers a hook before main: STAGE_HOOK(Stage::Tweens, StepTweens)
#define STAGE_HOOK(...) \
    [[maybe_unused]] static const bool REGISTER_JOIN(stageHook, __COUNTER__) = (::engine::Frame::At(__VA_ARGS__), true);

/// Runs once, after the boot scene's objects exist and before any of their callbacks; lower order
/// first. Everything it creates survives scene loads.
struct LoadHooks {
    static void Add(int order, const char* name, std::function<void()> hook);
};
#define LOAD_HOOK(order, function)                                            \
    [[maybe_unused]] static const bool REGISTER_JOIN(loadHook, __COUNTER__) = \
        (::engine::LoadHooks::Add(order, #function, function), true);

/// The running program, as the game sees it.
struct Application {
    /// Reads the boot scene, runs the load hooks, activates it. False when it cannot be read.
    static bool Start(const std::string& bootScene);
    /// Quitting notice, quit callbacks, then everything is disabled and destroyed.
    static void Shutdown();

    static bool Quitting();
    /// Asks the main loop to end after this frame.
    static void Quit(int exitCode = 0);
    static bool QuitAsked();
    static int ExitCode();

    static bool Paused();
    /// True while the player uses another window. Stays false where no window ever has the focus, as in headless runs.
    static bool IsLeft();
    /// Losing the focus sends only that notice; hiding the window also pauses.
    static void SetFocused(bool focused);
    static void SetPaused(bool paused);

    static Event<bool>& OnFocus();
    static Event<bool>& OnPause();
    static Event<>& OnQuitting();
};

}  // namespace engine
