#pragma once
#include "engine/Prelude.h"
#include "engine/physics/Physics.h"

/// Catches what falls out of the world: loose things go home, pets find a way back by themselves.
class Replacer final : public Component, public ITriggerListener {
public:
    void OnTriggerEnter(Collider& other) override;

    bool log = false;  // everything that comes
    FIELDS(log)
};
