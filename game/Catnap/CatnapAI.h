#pragma once
#include "game/Pets/Pet.h"
#include "game/Pets/PetAI.h"

/// The big sleepy creature. It is a `Pet` only to use the pets' code: it has no wishes, and the player cannot pick it
/// up.
class PetCatnap final : public Pet {
public:
    void OnEnabled() override {}
    bool AllowsTaking() const override { return false; }
};

/// Decides what the creature does, and when it must leave.
class CatnapAI final : public PetAI {
public:
    /// The creature finishes its present behaviour and then leaves.
    void StartDeactivate();
    bool IsDeactivating() { return Condition()->Deactivating; }
    void DeactivationCompleted() { Deactivated(); }
    void StartSelfDismount() { SelfDismount(); }
    void StartCarryingPlayer(Ref<FirstPersonController> rider) { Condition()->FirstPersonController = rider; }
    void DismountPlayer() { Condition()->FirstPersonController = nullptr; }
    /// False while the creature leaves, or while it runs one of these behaviours.
    bool IsReady(const std::vector<Ref<PetBehaviour>>& prohibitive) {
        return !IsDeactivating() && !Contains(prohibitive, CurrentBehaviour());
    }

    Event<> Leaving;       // the creature must leave, so everybody who uses it must let go
    Event<> Deactivated;   // the creature has left
    Event<> SelfDismount;  // the creature puts its rider down
};

/// Reports to analytics what the player has done with the creature.
void ReportCatnap(const std::string& what);
