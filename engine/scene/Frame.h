#pragma once
// What happens in each frame, and at the program's start and end.

#include <functional>

#include "engine/core/Callback.h"
#include "engine/core/Reflect.h"

namespace engine {

/// The points of a frame at which other folders can run code, in this order.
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
    /// `hook` runs in that stage of every frame. Hooks of the same stage run from the lowest `order` to the highest.
    static void At(Stage stage, std::function<void()> hook, int order = 0);
    /// Runs one frame. After a hitch of the machine the frame counts as LONGEST seconds, so that the game does not
    /// leap.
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
    /// Tells everybody that the game quits, calls OnQuit(), then disables and destroys everything.
    static void Shutdown();

    static bool Quitting();
    /// Asks the main loop to end after this frame.
    static void Quit(int exitCode = 0);
    static bool QuitAsked();
    static int ExitCode();

    static bool Paused();
    /// True while the player uses another window. Stays false where no window ever has the focus, as in headless runs.
    static bool IsLeft();
    /// Losing the focus does not pause the game; hiding the window does, see SetPaused().
    static void SetFocused(bool focused);
    static void SetPaused(bool paused);

    static Event<bool>& OnFocus();
    static Event<bool>& OnPause();
    static Event<>& OnQuitting();
};

}  // namespace engine
