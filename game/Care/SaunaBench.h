#pragma once
#include "game/Care/CareTarget.h"
#include "game/Pets/Looks/PetLooks.h"

/// Warms a pet that the player sets down on it.
class SaunaBench final : public CareTarget {
public:
    bool CanApply(Ref<Item> item) override { return item && item->IsPet(); }
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;

    Ref<Entity> _sitFrostPenguinPoint;
    FIELDS(_sitFrostPenguinPoint)
};

/// Something that waits for the spray: a pet that fights.
class ISprayed {
public:
    virtual ~ISprayed() = default;
    virtual void OnSprayApplied() = 0;
};

/// The target for the water spray during a fight. Three hits part the pets.
class WaterSprayTrigger final : public InterfaceApplyItem {
public:
    /// False when there is none.
    bool SetStopFightWish(Ref<ISprayed> newWish);
    bool CanApply(Ref<Item> item) override;
    void ApplyProcess(Ref<Item> item, Ref<IItemHolder> holder, const std::string& animationEventKey) override;

private:
    Ref<ISprayed> wish;
};
