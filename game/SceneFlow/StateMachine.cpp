#include "game/SceneFlow/StateMachine.h"

#include <stdexcept>

namespace Quarlo::Core {

// ---- links ----

bool EventLink::Validate(StateRef& nextState) {
    if (m_EventRaised) nextState = m_NextState;
    return m_EventRaised;
}

void EventLink::Enable() {
    if (m_GameEvent) m_GameEvent->AddListener(this);
    m_EventRaised = false;
}

void EventLink::Disable() {
    if (m_GameEvent) m_GameEvent->RemoveListener(this);
    m_EventRaised = false;
}

// ---- states ----

bool AbstractState::ValidateLinks(StateRef& nextState) {
    for (const LinkRef& link : m_Links)
        if (link->Validate(nextState)) return true;
    nextState = nullptr;
    return false;
}

void AbstractState::EnableLinks() {
    for (const LinkRef& link : m_Links) link->Enable();
}

void AbstractState::DisableLinks() {
    for (const LinkRef& link : m_Links) link->Disable();
}

// ---- the machine ----

StateMachine::~StateMachine() {
    play.Stop();
    loop.Stop();
}

void StateMachine::SetCurrentState(StateRef state) {
    if (!state) throw std::invalid_argument("state");
    if (currentState && play.Running()) Skip();
    currentState = std::move(state);
    play = StartTask(this, Play(currentState));
}

Routine StateMachine::Play(StateRef state) {
    m_PlayLock = true;
    state->Enter();
    AWAIT(state->Execute());
}

void StateMachine::Skip() {
    if (!currentState) throw std::logic_error("CurrentState is null!");
    if (!play.Running()) return;
    play.Stop();
    currentState->Exit();
    m_PlayLock = false;
}

void StateMachine::Run() {
    if (!IsRunning()) loop = StartTask(this, Loop());
}

void StateMachine::Stop() {
    if (!IsRunning()) return;
    if (currentState && play.Running()) Skip();
    loop.Stop();
}

Routine StateMachine::Loop() {
    for (;;) {
        StateRef next;
        if (currentState && currentState->ValidateLinks(next)) {
            if (m_PlayLock) {
                m_PlayLock = false;
                play.Stop();
                currentState->Exit();
            }
            currentState->DisableLinks();
            SetCurrentState(next);
            currentState->EnableLinks();
        }
        AWAIT(NextFrame());
    }
}

}  // namespace Quarlo::Core
