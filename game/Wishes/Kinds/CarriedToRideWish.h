#pragma once
#include "game/Wishes/WishBehaviour.h"

/// The player carries the pet to a ride, which takes it over from the paws; there the wish is fulfilled. Carried
/// elsewhere the pet goes back to its place and waits on.
class CarriedToRideWish : public WishBehaviour {
public:
    bool IsValid(PetBehaviourCondition& blackboard) override;
    void Enter() override;
    Routine PrepareAtPoint() override;
    Routine WaitAtPoint() override;
    bool CanTakeAsItem() override { return true; }
    bool CanInteract(Ref<Item> with) override { return !with; }

protected:
    /// The ride has it. Nobody takes it off meanwhile.
    void Board();
    void GiveBack() override {}

private:
    bool isAboard = false;
};
