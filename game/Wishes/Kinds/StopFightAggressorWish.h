#pragma once
#include "game/Wishes/WishBehaviour.h"

/// One of two fighting pets. While they fight in a cloud of dust, both are hidden and cannot be touched.
class FightingWish : public WishBehaviour {
public:
    void SetHidden(bool hidden);
    bool CanInteract(Ref<Item>) override { return false; }
    bool CanApply(Ref<Item>) override { return false; }
};

/// The second pet in a fight. It comes, fights and runs away. Its part is a silent wish without a card.
class StopFightAggressorWishBehaviour final : public FightingWish {
public:
    void Run(Ref<PointOfInterest> forcedPoi) override;
    void Enter() override;
    void Exit() override;
    Routine WaitAtPoint() override;
    bool CanActivate() const override { return true; }

    /// Whether it has arrived at the place of the fight.
    bool OnPosition() const { return onPosition; }
    void Leap(Ref<AnimationsContainer> jump);
    void Keep(bool kept) { KeepPet(kept); }
    /// To be called when the fight is over.
    void Sprayed() { waiting = false; }

    Ref<AnimationsContainer> runAnim;
    Ref<PointOfInterest> FightPoint;  // set on the prototype right before it is placed
    FIELDS(runAnim, FightPoint)

protected:
    void GiveBack() override { SetHidden(false); }

private:
    bool onPosition = false, waiting = true;
};
