#pragma once
#include "game/Items/InterfaceApplyItem.h"
#include "game/Pets/Behaviours/DeviceBehaviours.h"

class Swing;

/// A wish to swing, as the swing knows it.
class ISwingWish {
public:
    virtual ~ISwingWish() = default;
    virtual void OnSwing(Ref<Swing> swing) = 0;
    /// The player has lifted the pet off.
    virtual void Taked(Ref<Swing> swing) = 0;
};

/// Swings for a while with the pet that is put on it.
class Swing final : public InterfaceApplyItem, public ISwing {
public:
    bool CanInteract(Ref<Item> item) override { return CanApply(item); }
    bool CanApply(Ref<Item> item) override;
    bool IsAppropriateItem(Ref<Item> item) override { return item && item->IsPet(); }
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;
    bool IsSwinging() const override { return isSwinging; }
    /// Frees the seat that this pet had.
    void Remove(Ref<Item> item) override;

    void OnStart() override;
    void OnFrame() override;
    void OnDisabled() override { StopSwing(); }

    // Set in the scene.
    Ref<Entity> seat, placePoint;               // what swings, and where the pet sits on it
    float swingTime = 5;                        // seconds
    float angle = 25, period = 2;               // degrees to each side; seconds there and back
    Ref<PetOnSwingBehaviour> onSwingBehaviour;  // what a pet without that wish does on the swing
    FIELDS(seat, placePoint, swingTime, angle, period, onSwingBehaviour)
    void Check(ContentCheck& check) const override { check.Needs(onSwingBehaviour, "onSwingBehaviour"); }

private:
    bool IsTaken() const;
    void PetTaked(Ref<Item> item);
    void StopSwing();

    Ref<Item> currentPet;
    bool isSwinging = false;
    float phase = 0, strength = 0;  // of the movement; it begins and ends softly
    int SoundId = -1;
    RoutineHandle stopping;
};

/// A swing that hangs on one rope only. A pet that is put on it stays there, and nothing swings.
class BrokenSwing final : public InterfaceApplyItem {
public:
    bool CanInteract(Ref<Item> item) override { return CanApply(item); }
    bool CanApply(Ref<Item> item) override { return item && item->IsPet(); }
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;

    Ref<Entity> placePoint;
    FIELDS(placePoint)
};
