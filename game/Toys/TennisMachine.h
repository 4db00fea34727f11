#pragma once
#include "game/Items/InterfaceApplyItem.h"
#include "game/Toys/Toy.h"

/// Shoots the ball that somebody puts in, once a pet is there to run after it.
class TennisMachine final : public InterfaceApplyItem {
public:
    bool IsAppropriateItem(Ref<Item> item) override;
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;
    /// The ball that lies in the machine.
    Ref<TennisBall> Ball() const { return ball; }
    void OnDisabled() override { Release(); }

    bool canShoot = false;  // set by the pet that waits for the ball

    float shootForce = 10;  // metres a second
    Ref<Entity> ballPlace;  // where it leaves, and which way
    FIELDS(shootForce, ballPlace)
    void Check(ContentCheck& check) const override { check.Needs(ballPlace, "ballPlace"); }

private:
    Routine Shoot();
    void Release();
    Ref<TennisBall> ball;
};
