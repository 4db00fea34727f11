#pragma once
#include "engine/Prelude.h"
#include "engine/physics/Physics.h"

/// Raises events when something enters, stays in or leaves the trigger on its entity.
class TriggerEventsReceiver final : public Component, public ITriggerListener, public ITriggerStayListener {
public:
    Event<Ref<Collider>> OnEnter, OnStay, OnExit;

    void OnTriggerEnter(Collider& other) override { OnEnter(&other); }
    void OnTriggerStay(Collider& other) override { OnStay(&other); }
    void OnTriggerLeave(Collider& other) override { OnExit(&other); }
};
