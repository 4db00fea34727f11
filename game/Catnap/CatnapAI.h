#pragma once
#include "game/Pets/Pet.h"
#include "game/Pets/PetAI.h"

/// The big sleepy creature. It is nobody's pet: it wishes nothing, and nobody picks it up.
class PetCatnap final : public Pet {
public:
    void OnEnabled() override {}
    bool AllowsTaking() const override { return false; }
};

/// What it does, and when it has to go.
class CatnapAI final : public PetAI {
public:
    /// From now on it finishes whatever it does, and leaves.
    void StartDeactivate();
    bool IsDeactivating() { return Condition()->Deactivating; }
    void DeactivationCompleted() { Deactivated(); }
    void StartSelfDismount() { SelfDismount(); }
    void StartCarryingPlayer(Ref<FirstPersonController> rider) { Condition()->FirstPersonController = rider; }
    void DismountPlayer() { Condition()->FirstPersonController = nullptr; }
    /// False while it leaves or does one of these.
    bool IsReady(const std::vector<Ref<PetBehaviour>>& prohibitive) {
        return !IsDeactivating() && !Contains(prohibitive, CurrentBehaviour());
    }

    Event<> Leaving;       // it has to go: let go of it
    Event<> Deactivated;   // it is gone
    Event<> SelfDismount;  // it puts its rider down
};

/// Tells the makers what was done with it.
void ReportCatnap(const std::string& what);
