#pragma once
#include "game/Wishes/Kinds/PlayerHoldingWish.h"

/// The pet sits on a low seat and is fed from the player's paw.
class FeedingWish : public PlayerHoldingWish {
public:
    void Run(Ref<PointOfInterest> forcedPoi) override;
    bool CanActivate() const override { return PlayerHoldingWish::CanActivate() && pet; }
    void Enter() override;
    Routine WaitAtPoint() override;

    bool IsAppropriateItem(Ref<Item> item) override { return IsFood(item); }
    bool CanApply(Ref<Item>) override { return IsActive() && wait; }
    std::optional<Vec3> TouchedPlace(Ref<Item>) override { return PlaceOnPet("mouth"); }
    void StartInteraction(Ref<Item> item, Ref<IItemHolder> holder) override;
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;

    // Set in the template.
    bool rotatePet = true;  // the pet turns to the player
    bool usePlayerControl = true;
    float lockHeight = 1.1f;  // metres; height of the player's eyes above the pet
    float lockTilt = 37;
    float lockValue = 0.7f;  // metres between the player and the pet
    FIELDS(rotatePet, usePlayerControl, lockHeight, lockTilt, lockValue)

protected:
    virtual bool IsFood(const Ref<Item>& item) const = 0;
    virtual Ref<AnimationsContainer> EatAnimation() const = 0;

private:
    bool wait = false;  // for the food
    bool isItemReceived = false;
};
