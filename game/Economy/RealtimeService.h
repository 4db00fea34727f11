#pragma once
#include "general/SelfInstancingService.h"

namespace Corvale::Realtime {

/// Passes the frames and the application's comings and goings on to what is no component, such as a countdown.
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
