#pragma once
#include "engine/tween/Curve.h"
#include "engine/tween/Spline.h"
#include "game/Items/InterfaceApplyItem.h"
#include "game/Pets/Behaviours/DeviceBehaviours.h"

/// A wish to skate, as the board knows it.
class ISkateWish {
public:
    virtual ~ISkateWish() = default;
    /// Whether the wish is active, which means that the player has seen its sign.
    virtual bool IsWishing() const = 0;
    virtual void OnSkate() = 0;
    /// The board is back.
    virtual void OnSkateDone() = 0;
};

/// Rolls along its track and back, with the pet that is put on it.
class SkateBoard final : public InterfaceApplyItem {
public:
    /// Not while it rolls: its name would cover the rider's face.
    bool Active() const override { return Enabled() && !running; }
    bool CanInteract(Ref<Item> item) override { return CanApply(item); }
    bool CanApply(Ref<Item> item) override { return item && item->IsPet() && !running; }
    bool IsAppropriateItem(Ref<Item> item) override { return item && item->IsPet(); }
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;

    void OnStart() override;
    void OnDisabled() override;

    // Set in the scene.
    float speed = 1.5f;                                                  // metres a second
    Ref<Entity> spline;                                                  // its track
    Curve acceleration{{{0, 0.2f}, {0.25f, 1}, {0.75f, 1}, {1, 0.2f}}};  // share of its speed, over the way
    Ref<Entity> placePoint;                                              // of the pet
    Ref<PlayAnimationBehaviour> onSkateBehaviour;  // what a pet without that wish does on the board
    FIELDS(speed, spline, acceleration, placePoint, onSkateBehaviour)
    void Check(ContentCheck& check) const override;

private:
    Routine Ride();
    void Roll(const Spline& track, float distance, bool isLookingAhead);
    void GetOff();
    void LetGo();

    Ref<Item> currPet;
    bool running = false, negateRot = false;  // rolls backwards, as it was left
};
