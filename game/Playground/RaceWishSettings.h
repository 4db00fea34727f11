#pragma once
#include "game/Items/InterfaceApplyItem.h"
#include "game/Toys/Waypoints.h"

class Wish;

/// A wish to race, as the start knows it.
class IRacer {
public:
    virtual ~IRacer() = default;
    virtual void StartNow(Ref<Waypoints> line) = 0;
};

/// The flag at the start of the race track. A pet that is brought here races the one that waits, or runs alone.
class RaceWishSettings final : public InterfaceApplyItem {
public:
    bool CanInteract(Ref<Item> item) override { return CanApply(item); }
    bool CanApply(Ref<Item> item) override;
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;
    /// It waits for an opponent.
    void SetFirst(Ref<IRacer> racer) { firstWish = racer; }
    bool AreBothHere() const { return firstWish && secondWish; }
    /// Not a pet that waits for something or is busy. A wish that the player has not seen yet gives way to the race.
    static bool MayRace(const Component& pet);

    // Set in the scene.
    Ref<Waypoints> mainLine, secondLine;
    Ref<Entity> secondPetPos;
    Ref<Wish> wishTemplate;  // of the second pet
    FIELDS(mainLine, secondLine, secondPetPos, wishTemplate)
    void Check(ContentCheck& check) const override { check.Needs(wishTemplate, "wishTemplate"); }

private:
    Routine Start();
    Ref<IRacer> firstWish, secondWish;
    Ref<Item> prevItem;  // the item for which CanApply() was last asked, and the answer
    bool prevItemRes = false;
};
