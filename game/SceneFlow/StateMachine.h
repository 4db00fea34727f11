#pragma once
#include "engine/Prelude.h"
#include "game/Events/EventAssets.h"

namespace Quarlo::Core {

class IState;

/// A way out of a state.
class ILink {
public:
    virtual ~ILink() = default;
    /// Returns true and sets `nextState` when the machine must go there now.
    virtual bool Validate(std::shared_ptr<IState>& nextState) = 0;
    virtual void Enable() {}
    virtual void Disable() {}
};
using LinkRef = std::shared_ptr<ILink>;

/// Leads to the next state at once.
class Link final : public ILink {
public:
    explicit Link(std::shared_ptr<IState> nextState) : m_NextState(std::move(nextState)) {}
    bool Validate(std::shared_ptr<IState>& nextState) override { return nextState = m_NextState, true; }

private:
    std::shared_ptr<IState> m_NextState;
};

/// Leads to the next state when an event asset was raised while the link was enabled.
class EventLink final : public ILink, public IGameEventListener {
public:
    EventLink(Ref<AbstractGameEvent> gameEvent, std::shared_ptr<IState> nextState)
        : m_NextState(std::move(nextState)), m_GameEvent(gameEvent) {}
    ~EventLink() override { Disable(); }
    bool Validate(std::shared_ptr<IState>& nextState) override;
    void Enable() override;
    void Disable() override;
    void OnEventRaised() override { m_EventRaised = true; }

private:
    std::shared_ptr<IState> m_NextState;
    Ref<AbstractGameEvent> m_GameEvent;
    bool m_EventRaised = false;
};

class IState {
public:
    virtual ~IState() = default;
    virtual void Enter() = 0;
    virtual Routine Execute() = 0;
    virtual void Exit() = 0;
    virtual void AddLink(const LinkRef& link) = 0;  // a link is not added twice
    virtual void RemoveLink(const LinkRef& link) = 0;
    virtual void RemoveAllLinks() = 0;
    /// Asks the links; the first that is ready sets `nextState`.
    virtual bool ValidateLinks(std::shared_ptr<IState>& nextState) = 0;
    virtual void EnableLinks() = 0;
    virtual void DisableLinks() = 0;
};
using StateRef = std::shared_ptr<IState>;

class AbstractState : public IState, public RoutineOwner {
public:
    void Enter() override {}
    void Exit() override {}
    void AddLink(const LinkRef& link) override { AddOnce(m_Links, link); }
    void RemoveLink(const LinkRef& link) override { std::erase(m_Links, link); }
    void RemoveAllLinks() override { m_Links.clear(); }
    bool ValidateLinks(StateRef& nextState) override;
    void EnableLinks() override;
    void DisableLinks() override;

    std::string Name;

private:
    std::vector<LinkRef> m_Links;
};

/// Runs one state after another.
class StateMachine : public Object {
public:
    ~StateMachine() override;
    /// Leaves the running state early. Throws `std::invalid_argument` when `state` is null.
    void SetCurrentState(StateRef state);
    /// Leaves the current state before its end. Throws `std::logic_error` when there is none.
    void Skip();
    void Run(StateRef state) { SetCurrentState(std::move(state)), Run(); }
    /// Starts to ask the links in every frame.
    void Run();
    void Stop();
    bool IsRunning() const { return loop.Running(); }
    StateRef CurrentState() const { return currentState; }

private:
    Routine Play(StateRef state);
    Routine Loop();

    StateRef currentState;
    RoutineHandle play, loop;
    bool m_PlayLock = false;  // true from entering a state until the loop has left it
};

}  // namespace Quarlo::Core
