#pragma once
#include "game/Toys/Toy.h"
#include "game/Wishes/WishBehaviour.h"
#include "general/SerializableDictionary.h"

/// The pet has a toy in mind and is happy with any. It plays with it before its paws or in them, and may kick it away.
class ToyTakingWish : public WishBehaviour, public IToyWish {
public:
    void Run(Ref<PointOfInterest> forcedPoi) override;
    Routine WaitAtPoint() override;
    Routine WishJob() override;

    bool IsAppropriateItem(Ref<Item> item) override { return dynamic_cast<Toy*>(item.Get()); }
    bool CanApply(Ref<Item>) override { return IsActive() && !isGiven; }
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;
    /// The one in its sign.
    Ref<Item> DesiredToy() const override { return desiredToy; }

    // Set in the template.
    bool attachToBone = false;  // it holds the toy; else that lies before it
    Module::General::SerializableDictionary<SkeletonType, std::string> boneName;
    float releaseTime = 2;  // seconds until a held toy falls, where its answer has no length
    bool pushToyOnComplete = false;
    Vec3 pushForce{0};    // impulse, as the pet looks
    Vec3 toyPlacePos{0};  // where the toy lies, as the pet looks
    FIELDS(attachToBone, boneName, releaseTime, pushToyOnComplete, pushForce, toyPlacePos)
    void Check(ContentCheck& check) const override;

protected:
    void GiveBack() override;
    /// Seconds for which a held toy stays in its paws.
    virtual float HoldSeconds() const { return releaseTime; }
    void ChooseToy();

private:
    void Hold(Toy& given);
    void LetGo();
    void TakenAway();
    Ref<Toy> toy;  // that it plays with
    Ref<Toy> desiredToy;
    bool isGiven = false;
    RoutineHandle releasing;
};
