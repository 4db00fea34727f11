#include "game/Wishes/Kinds/ToyTakingWish.h"

/// The pet wants a toy to play with, anywhere on the floor where there is room.
class PetToyWishBehaviour final : public ToyTakingWish {
public:
    void Run(Ref<PointOfInterest> forcedPoi) override {
        const auto isFreeFloor = [this](const PointOfInterest& point) {
            return !point.behaviour && point.allowRandomSelect && point.level == 0 && point.IsVacant(this);
        };
        const Ref<PointOfInterest> place =
            forcedPoi ? forcedPoi : PointOfInterest::GetRandom(isFreeFloor, IsFreeWalkKitten, Prototype);
        valid = false;
        if (place) ToyTakingWish::Run(place);  // without a place, `WishesManager` tries again later
    }
};

/// The pet wants a toy at its favourite place, and hugs it.
class RinseWishBehaviour final : public ToyTakingWish {
protected:
    float HoldSeconds() const override {
        const float glad = anim ? anim->GetDuration(skeletonType, releaseTime + 0.5f) : releaseTime + 0.5f;
        return glad - 0.5f;
    }
};

REGISTER(PetToyWishBehaviour, ToyTakingWish)
REGISTER(RinseWishBehaviour, ToyTakingWish)
