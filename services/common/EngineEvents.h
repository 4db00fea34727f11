#pragma once
// Events of the engine for code that is no component.

#include "engine/Prelude.h"

namespace Corvale {

/// Created when it is first used, on an entity of its own that stays when scenes are loaded.
class EngineEvents final : public Component {
public:
    /// Raised in every frame, with its length in game time: 0 while the game is paused.
    static Event<float>& OnUpdate() { return CheckInstance(), onUpdate; }
    /// True when the application is paused, false when it returns.
    static Event<bool>& OnPause() { return CheckInstance(), onPause; }
    static Event<bool>& OnFocus() { return CheckInstance(), onFocus; }

    static void CheckInstance();
    /// Removes all listeners, for tests.
    static void Reset();

    void OnFrame() override { onUpdate.RaiseGuarded(Time::Delta()); }
    void OnPause(bool paused) override { onPause.RaiseGuarded(paused); }
    void OnFocus(bool focused) override { onFocus.RaiseGuarded(focused); }

private:
    static inline Ref<EngineEvents> instance;
    static inline Event<float> onUpdate;
    static inline Event<bool> onPause;
    static inline Event<bool> onFocus;
};

/// Runs routines that belong to no component; they end with the application.
struct RoutineRunner {
    static RoutineHandle Run(Routine routine) { return StartTask(nullptr, std::move(routine)); }
    static void Stop(RoutineHandle& handle) { handle.Stop(); }
};

namespace Master {
using Corvale::EngineEvents;
using Corvale::RoutineRunner;
}  // namespace Master

namespace AdBreak {
using Corvale::EngineEvents;
}

namespace IAP {
using Corvale::RoutineRunner;
}

}  // namespace Corvale
