#pragma once
#include "game/Activities/RewardActivityHighlight.h"
#include "game/Items/InterfaceApplyItem.h"

class Wish;

/// A treadmill for a pet that stands on it. A run is free while a pet wishes for it; others cost an advert or a ticket.
class Treadmill final : public InterfaceApplyItem {
public:
    bool CanApply(Ref<Item> item) override { return !item && pet && !isOn; }
    bool CanInteract(Ref<Item> item) override { return !item; }
    bool IsOffer() const override;
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;
    void SetPet(Ref<Entity> newPet) { pet = newPet; }
    Ref<Entity> GetPet() const { return pet; }
    bool IsOn() const { return isOn; }
    /// Stops the belt and forgets the pet that stood on it.
    void Reset();

    void OnEnabled() override { highlight.Init(this); }
    void OnStart() override;
    void OnFrame() override;
    void OnDisabled() override;
    void OnDestroyed() override;

    // Set in the scene.
    std::vector<Ref<Entity>> ribs;  // of the belt, in order; they run along it and begin anew
    float speed = 1.4f;             // metres a second
    Ref<Entity> standPoint;         // of the pet
    int adTicketsPrice = 1;
    RewardActivityHighlight highlight;
    FIELDS(ribs, speed, standPoint, adTicketsPrice, highlight)

private:
    void Paid(bool success);
    void Start();
    void OnWishesChanged(Ref<Wish> wish);
    bool isOn = false;
    Ref<Entity> pet;
    float beltStart = 0, beltLength = 0;  // of the ribs, in its own space
};
