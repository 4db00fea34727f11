#pragma once
#include "game/Toys/Toy.h"
#include "game/Wishes/WishBehaviour.h"
#include "general/SerializableDictionary.h"

/// The pet shows a certain toy but accepts any. It holds the toy or plays with it on the floor, and may kick it away at
/// the end.
class ToyTakingWish : public WishBehaviour, public IToyWish {
public:
    void Run(Ref<PointOfInterest> forcedPoi) override;
    Routine WaitAtPoint() override;
    Routine WishJob() override;

    bool IsAppropriateItem(Ref<Item> item) override { return dynamic_cast<Toy*>(item.Get()); }
    bool CanApply(Ref<Item>) override { return IsActive() && !isGiven; }
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;
    /// The toy that its bubble shows.
    Ref<Item> DesiredToy() const override { return desiredToy; }

    // Set in the template.
    bool attachToBone = false;  // true: the pet holds the toy; false: the toy lies in front of it
    Module::General::SerializableDictionary<SkeletonType, std::string> boneName;
    float releaseTime = 2;  // seconds after which the pet drops a held toy
    bool pushToyOnComplete = false;
    Vec3 pushForce{0};    // impulse, in the pet's own directions
    Vec3 toyPlacePos{0};  // where the toy lies, relative to the pet
    FIELDS(attachToBone, boneName, releaseTime, pushToyOnComplete, pushForce, toyPlacePos)
    void Check(ContentCheck& check) const override;

protected:
    void GiveBack() override;
    /// Seconds for which a held toy stays in its paws.
    virtual float HoldSeconds() const { return releaseTime; }
    void ChooseToy();

private:
    void Hold(Toy& given);
    /// The toy has flown from the player's paws to its own.
    void Catch();
    const std::string* BoneThatHolds() const { return attachToBone ? boneName.Find(skeletonType) : nullptr; }
    void LetGo();
    void TakenAway();
    Ref<Toy> toy;  // the one that it plays with
    Ref<Toy> desiredToy;
    bool isGiven = false;
    RoutineHandle releasing;
    Tween flying;
};
