#include "game/States/BehaviourMachine.h"

namespace Quarlo::Behaviours {

REGISTER(Quarlo::Behaviours::BehaviourMachine)

Routine BehaviourState::Job() {
    for (;;) co_await NextFrame();
}

Routine BehaviourState::Pause(float time, bool unscaled) {
    while (time > 0) {
        co_await NextFrame();
        time -= unscaled ? Time::RealDelta() : Time::Delta();
    }
}

void BehaviourMachine::DropJob() {
    if (stepping && !replacedJob)
        replacedJob = std::move(currentJob);
    else
        currentJob = Routine();
}

void BehaviourMachine::SetState(Ref<BehaviourState> state) {
    if (currentState) currentState->Exit();
    currentState = state;
    DropJob();
    if (!state) return;
    state->Enter();
    if (currentState == state) currentJob = state->Job();  // `Enter` may have changed the state again
}

void BehaviourMachine::UpdateState() {
    if (!currentState || !currentJob || stepping) return;
    struct Step {  // a destructor, so that it is also undone when the job throws
        BehaviourMachine& machine;
        explicit Step(BehaviourMachine& machine) : machine(machine) { machine.stepping = true; }
        ~Step() {
            machine.stepping = false;
            machine.replacedJob = Routine();
        }
    };
    bool isRunning;
    bool wasReplaced;
    {
        const Step step(*this);
        isRunning = currentJob.Step();
        wasReplaced = bool(replacedJob);
    }
    if (isRunning || wasReplaced) return;
    currentJob = Routine();
    const Ref<BehaviourState> ended = currentState;
    if (ended) ended->Exit();
    if (currentState == ended && !currentJob) currentState = nullptr;
}

}  // namespace Quarlo::Behaviours
