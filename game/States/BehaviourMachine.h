#pragma once
// Runs one behaviour at a time. Its owner decides which; the machine switches and steps.

#include "engine/Prelude.h"

namespace Quarlo::Behaviours {

/// Base of what creatures do: entered, its job stepped once a frame, left.
class BehaviourState : public Component {
public:
    virtual void Init() {}
    virtual void Enter() { running = true; }
    virtual void Exit() { running = false; }
    /// The work; leaves the machine idle when it ends. The base's goes on for ever.
    virtual Routine Job();

    bool running = false;

protected:
    /// Waits so many seconds, as a part of the job.
    static Routine Pause(float time, bool unscaled = false);
};

class BehaviourMachine final : public Component {
public:
    /// Leaves the present state and enters this one, also when it is the same; null makes it idle.
    void SetState(Ref<BehaviourState> state);
    Ref<BehaviourState> CurrentState() const { return currentState; }
    /// One step of the state's job. A nested routine takes its first step in the next call.
    void UpdateState();

    void OnFrame() override {
        if (autoUpdate) UpdateState();
    }

    bool autoUpdate = false;  // only for machines that nobody else steps
    FIELDS(autoUpdate)

private:
    void DropJob();

    Ref<BehaviourState> currentState;
    Routine currentJob;
    Routine replacedJob;  // switched away inside its own step: freed when that step is over
    bool stepping = false;
};

}  // namespace Quarlo::Behaviours

using Quarlo::Behaviours::BehaviourMachine;
using Quarlo::Behaviours::BehaviourState;
