#pragma once
// Runs one behaviour at a time. The owner of the machine decides which one.

#include "engine/Prelude.h"

namespace Quarlo::Behaviours {

/// Base class for what creatures do. The machine calls `Enter`, then runs `Job` one step each frame, and at the end
/// calls `Exit`.
class BehaviourState : public Component {
public:
    virtual void Init() {}
    virtual void Enter() { running = true; }
    virtual void Exit() { running = false; }
    /// The work of this state. When it ends, the machine is idle. The default does nothing and never ends.
    virtual Routine Job();

    bool running = false;

protected:
    /// Waits some seconds; to be awaited in `Job`.
    static Routine Pause(float time, bool unscaled = false);
};

class BehaviourMachine final : public Component {
public:
    /// Leaves the present state and enters this one, even if it is the same. Null makes the machine idle.
    void SetState(Ref<BehaviourState> state);
    Ref<BehaviourState> CurrentState() const { return currentState; }
    /// One step of the state's job. A nested routine takes its first step in the next call.
    void UpdateState();

    void OnFrame() override {
        if (autoUpdate) UpdateState();
    }

    bool autoUpdate = false;  // true: the machine calls `UpdateState` by itself in every frame
    FIELDS(autoUpdate)

private:
    void DropJob();

    Ref<BehaviourState> currentState;
    Routine currentJob;
    Routine replacedJob;  // a job that was replaced during its own step; it must live until that step is over
    bool stepping = false;
};

}  // namespace Quarlo::Behaviours

using Quarlo::Behaviours::BehaviourMachine;
using Quarlo::Behaviours::BehaviourState;
