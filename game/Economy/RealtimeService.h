#pragma once
#include "general/SelfInstancingService.h"

namespace Corvale::Realtime {

/// Lets classes that are no components, such as `RealtimeTimer`, follow the frames and hear when the application is
/// paused.
class RealtimeService final : public Module::General::ServiceSingleton<RealtimeService> {
public:
    Event<> OnUpdateEvent, OnPhysicsStepEvent, OnAfterFrameEvent;
    Event<bool> OnFocusChangedEvent, OnPauseChangedEvent;
    Event<> OnQuitEvent;

    void OnFrame() override { OnUpdateEvent.RaiseGuarded(); }
    void OnStep() override { OnPhysicsStepEvent.RaiseGuarded(); }
    void OnLateFrame() override { OnAfterFrameEvent.RaiseGuarded(); }
    void OnFocus(bool focused) override { OnFocusChangedEvent.RaiseGuarded(focused); }
    void OnPause(bool paused) override { OnPauseChangedEvent.RaiseGuarded(paused); }
    void OnQuit() override { OnQuitEvent.RaiseGuarded(); }
};

}  // namespace Corvale::Realtime
