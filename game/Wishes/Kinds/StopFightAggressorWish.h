#pragma once
#include "game/Wishes/WishBehaviour.h"

/// One of two in a fight; in its cloud neither can be seen or touched.
class FightingWish : public WishBehaviour {
public:
    void SetHidden(bool hidden);
    bool CanInteract(Ref<Item>) override { return false; }
    bool CanApply(Ref<Item>) override { return false; }
};

/// The other one in a fight. It comes, fights, and runs away; nobody hears of its part as a wish.
class StopFightAggressorWishBehaviour final : public FightingWish {
public:
    void Run(Ref<PointOfInterest> forcedPoi) override;
    void Enter() override;
    void Exit() override;
    Routine WaitAtPoint() override;
    bool CanActivate() const override { return true; }

    /// It stands where the fight is to be.
    bool OnPosition() const { return onPosition; }
    void Leap(Ref<AnimationsContainer> jump);
    void Keep(bool kept) { KeepPet(kept); }
    /// The fight is over.
    void Sprayed() { waiting = false; }

    Ref<AnimationsContainer> runAnim;
    Ref<PointOfInterest> FightPoint;  // set on the prototype right before it is placed
    FIELDS(runAnim, FightPoint)

protected:
    void GiveBack() override { SetHidden(false); }

private:
    bool onPosition = false, waiting = true;
};
