#pragma once
#include "game/Items/InterfaceApplyItem.h"
#include "game/Toys/Track.h"

/// A wish to float, as the mattress knows it.
class IPoolMattressWish {
public:
    virtual ~IPoolMattressWish() = default;
    virtual void PutOnMattress(Ref<Entity> place) = 0;
    /// The mattress is back at its start.
    virtual void Complete() = 0;
};

/// Floats once round the pool with a pet that wishes for it.
class PoolMattress final : public InterfaceApplyItem {
public:
    /// Not while it moves: its name would cover the rider's face.
    bool Active() const override { return Enabled() && !isMoving; }
    bool CanInteract(Ref<Item> item) override { return CanApply(item); }
    /// Only a pet that wishes to float. Others would not know how to lie on it, or when to jump ashore.
    bool CanApply(Ref<Item> item) override { return !isMoving && item && item->Get<IPoolMattressWish>(); }
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;

    void OnStart() override;
    void OnFrame() override;

    // Set in the scene.
    float speed = 1;          // metres a second
    bool turnOnMove = false;  // on the spot, before each leg
    float minDistanceStep = 0.05f;
    float soundDelay = 0.5f;
    Ref<Entity> catPlace, pathParent;  // of the pet; its track
    FIELDS(speed, turnOnMove, minDistanceStep, soundDelay, catPlace, pathParent)
    void Check(ContentCheck& check) const override { check.That(speed > 0, "speed is 0: it would never come home"); }

private:
    void Activate();
    PathDrive drive;
    Vec3 homePos{0};
    Quat homeRot = NO_TURN;
    bool isMoving = false;
    Ref<IPoolMattressWish> wish;
};
