/*
 * Filters the physics engine's trigger calls by layer and passes those of the player on as events.
 */
#pragma once
#include "engine/Prelude.h"
#include "engine/physics/Physics.h"
#include "game/Common/StringConstants.h"

/// A region that tells when the player comes and goes.
class PlayerTrigger final : public Component, public ITriggerListener {
public:
    Event<Ref<Collider>> OnEnter, OnExit;

    void OnTriggerEnter(Collider& other) override {
        if (IsPlayer(other)) OnEnter(&other);
    }
    void OnTriggerLeave(Collider& other) override {
        if (IsPlayer(other)) OnExit(&other);
    }

    std::string playerLayerName = StringConstants::PlayerPhysicsLayer;
    FIELDS(playerLayerName)

private:
    // The name is looked up at each call, so a changed playerLayerName counts at once.
    bool IsPlayer(const Collider& other) const { return other.GetEntity().layer == Layers::Index(playerLayerName); }
};
