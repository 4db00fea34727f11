#pragma once
#include "game/Wishes/WishBehaviour.h"

/// The player must carry the pet to a ride, such as the swing. The ride takes the pet from the paws, which satisfies
/// the wish. If the player puts the pet down elsewhere, it goes back to its place and waits again.
class CarriedToRideWish : public WishBehaviour {
public:
    bool IsValid(PetBehaviourCondition& blackboard) override;
    void Enter() override;
    Routine PrepareAtPoint() override;
    Routine WaitAtPoint() override;
    bool CanTakeAsItem() override { return true; }
    bool CanInteract(Ref<Item> with) override { return !with; }

protected:
    /// To be called when the ride has taken the pet. The player cannot pick it up until the ride ends.
    void Board();
    void GiveBack() override {}

private:
    bool isAboard = false;
};
