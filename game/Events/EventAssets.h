#pragma once
// Events that designers create and connect: an event is an asset, which one object of a scene raises and others listen
// to.
//
//   Quarlo::Core::GenericGameEventListener<GameEvent> onPause;  // a field of a component, in its FIELDS
//   onPause.EventHandler.Add(this, &Lamp::Dim);                 // gets the asset, with the payload in it
//   onPause.Subscribe();

#include <vector>

#include "engine/Prelude.h"

namespace Quarlo::Core {

class IGameEventListener {
public:
    virtual ~IGameEventListener() = default;
    virtual void OnEventRaised() = 0;
};

class AbstractGameEvent : public Asset {
public:
    /// The listener must remove itself before it is destroyed.
    void AddListener(IGameEventListener* listener);
    void RemoveListener(IGameEventListener* listener) { std::erase(m_EventListeners, listener); }
    /// Calls the listeners, the one that was added last first.
    void Raise();
    METHODS(Raise)

protected:
    /// Clears the payload, which can only be read while the event is raised.
    virtual void Reset() = 0;

private:
    std::vector<IGameEventListener*> m_EventListeners;
};

template <class EventAsset> class GenericGameEventListener final : public IGameEventListener {
public:
    GenericGameEventListener() = default;
    GenericGameEventListener(const GenericGameEventListener&) = delete;
    GenericGameEventListener& operator=(const GenericGameEventListener&) = delete;
    ~GenericGameEventListener() override { Unsubscribe(); }

    void Subscribe() {
        if (m_Event) m_Event->AddListener(this);
    }
    void Unsubscribe() {
        if (m_Event) m_Event->RemoveListener(this);
    }
    void OnEventRaised() override { EventHandler(m_Event); }

    Event<Ref<EventAsset>> EventHandler;

    Ref<EventAsset> m_Event;  // set in the scene
    FIELDS(m_Event)
};

}  // namespace Quarlo::Core

class GameEvent final : public Quarlo::Core::AbstractGameEvent {
public:
    void Trigger(Ref<Object> payload);
    METHODS(Raise, Trigger)

    Ref<Object> data;
    std::string eventName;  // for designers
    FIELDS(eventName)

protected:
    void Reset() override { data = nullptr; }
};
