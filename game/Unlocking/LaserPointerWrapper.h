#pragma once
#include "game/Activities/RewardActivity.h"
#include "game/Activities/RewardActivityHighlight.h"
#include "game/Toys/LaserPointer.h"

/// The lock on the laser pointer. Until the player has unlocked the pointer, acting on it reaches this component
/// instead, which opens the window for unlocking. Players without adverts can use the locked pointer while a pet wishes
/// for it.
class LaserPointerWrapper final : public InterfaceApplyItem {
public:
    bool CanInteract(Ref<Item> item) override { return !item; }
    bool CanApply(Ref<Item> item) override { return !item; }
    bool IsOffer() const override { return !RewardActivated; }
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;

    void OnEnabled() override;
    void OnStart() override;
    void OnDisabled() override;
    void OnDestroyed() override;

    // Set in the scene.
    Ref<LaserPointer> laserPointer;             // when empty: the one on the same entity
    std::string activityName = "LaserPointer";  // part of the saved key, and the id of its window
    std::string analyticsKey = "laser", placement = "rew_laserPointer";
    Vec3 shift{0};  // place of its sign, relative to the pointer
    RewardActivityHighlight highlight;
    bool useAdMenu = true;  // false: takes tickets or shows an advert at once, without a window
    FIELDS(laserPointer, activityName, analyticsKey, placement, shift, highlight, useAdMenu)

private:
    void Answered(bool isPaid);
    void SetLocked(bool isLocked);
    void UpdateVisual(bool isUnlocked);
    void WishActivated(Ref<Wish> wish);
    void WishDone(Ref<Wish> wish);
    void Thrown();
    void GiveTo(Ref<IItemHolder> holder);

    Ref<IItemHolder> holder;
    bool RewardActivated = false, isInitialize = false;
};

/// A simpler lock, which cannot lend the pointer for a wish. No scene has it.
class LaserPointerRewardActivity final : public RewardActivity {
public:
    void OnStart() override;

protected:
    void OnActivate(Ref<Item> item, Ref<IItemHolder> holder) override;
};
