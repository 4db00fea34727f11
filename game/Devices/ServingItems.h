#pragma once
#include "game/Items/Item.h"

/// The food bag.
class PetFood final : public Item {
public:
    /// Shows crumbs that fall out of the bag.
    void PlayFX();
    void StopFX();
    void OnUpdate() override;

    Ref<Entity> fx;
    float delay = 0;
    FIELDS(fx, delay)

private:
    void EnableFX();
    void DisableFX();
};

/// Filled at the sink, poured into the water bowl.
class WaterBottle final : public Item {
public:
    bool withWater() const { return waterLevel > 0.1f; }
    void Fill() { waterLevel = 1; }
    void Empty() { waterLevel = 0; }
    Ref<HandsAnimationSettings> GetInteractAnim(Ref<IInterfaceApplyItem> target) override;
    void OnUpdate() override;

    Ref<HandsAnimationSettings> fillAnim;
    Ref<Entity> bottleNeck;  // its up tells how far the bottle is tilted
    Ref<Entity> waterJet;
    float waterLevel = 0;  // 0 empty, 1 full
    FIELDS(fillAnim, bottleNeck, waterJet, waterLevel)
};

/// A place where bottles are filled. The paws play the bottle's `fillAnim` there.
class IFillsBottles {
public:
    virtual ~IFillsBottles() = default;
};
