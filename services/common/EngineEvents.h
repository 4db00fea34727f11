#pragma once
// The engine's notifications for code that is no component.

#include "engine/Prelude.h"

namespace Corvale {

/// Comes into being when first asked, on an object of its own that survives scene loads.
class EngineEvents final : public Component {
public:
    /// Once a frame, with its scaled seconds: 0 while time stands still.
    static Event<float>& OnUpdate() { return CheckInstance(), onUpdate; }
    /// True when the application is paused, false when it returns.
    static Event<bool>& OnPause() { return CheckInstance(), onPause; }
    static Event<bool>& OnFocus() { return CheckInstance(), onFocus; }

    static void CheckInstance();
    /// Without listeners again (tests).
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
