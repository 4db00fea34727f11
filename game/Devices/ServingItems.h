#pragma once
#include "game/Items/Item.h"

/// The food bag.
class PetFood final : public Item {
public:
    /// Shows the falling crumbs for three seconds.
    void PlayFX();
    void StopFX();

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
    float waterLevel = 0;    // 0 empty, 1 full
    FIELDS(fillAnim, bottleNeck, waterJet, waterLevel)
};

/// Where bottles are filled: a target that wants their filling clip.
class IFillsBottles {
public:
    virtual ~IFillsBottles() = default;
    virtual bool FillsBottles() const { return true; }
};
