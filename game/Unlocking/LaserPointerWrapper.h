#pragma once
#include "game/Activities/RewardActivity.h"
#include "game/Activities/RewardActivityHighlight.h"
#include "game/Toys/LaserPointer.h"

/// The lock on the laser pointer: until it is unlocked the paws reach this in place of the toy. Goes for good with the
/// unlock. A player who sees no adverts may borrow the pointer while a pet wishes for it.
class LaserPointerWrapper final : public InterfaceApplyItem {
public:
    bool CanInteract(Ref<Item> item) override { return !item; }
    bool CanApply(Ref<Item> item) override { return !item; }
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;

    void OnEnabled() override;
    void OnStart() override;
    void OnDisabled() override;
    void OnDestroyed() override;

    // Set in the scene.
    Ref<LaserPointer> laserPointer;             // the one beside it when absent
    std::string activityName = "LaserPointer";  // part of the saved key, and the id of its window
    std::string analyticsKey = "laser", placement = "rew_laserPointer";
    Vec3 shift{0};  // of its sign
    RewardActivityHighlight highlight;
    bool useAdMenu = true;  // else tickets are taken at once, or an advert comes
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

/// A simpler lock: an activity whose use is to take the pointer. No scene has it: it lends nothing.
class LaserPointerRewardActivity final : public RewardActivity {
public:
    void OnStart() override;

protected:
    void OnActivate(Ref<Item> item, Ref<IItemHolder> holder) override;
};
