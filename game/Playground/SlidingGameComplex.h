#pragma once
#include "engine/tween/Curve.h"
#include "game/Items/InterfaceApplyItem.h"
#include "game/Pets/Behaviours/DeviceBehaviours.h"

class SlidingGameComplex;

/// A wish to slide, as the slide knows it.
class ISlideWish {
public:
    virtual ~ISlideWish() = default;
    /// The pet stands at the top.
    virtual void AtSlide(Ref<SlidingGameComplex> slide) = 0;
};

/// The slide. One pet at a time.
class SlidingGameComplex final : public InterfaceApplyItem {
public:
    bool CanInteract(Ref<Item> item) override { return CanApply(item); }
    bool CanApply(Ref<Item> item) override;
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;
    /// The way down, about five points a metre.
    std::vector<Vec3> GetPath() const;
    Vec3 EndForward() const { return _endSlidingPoint ? _endSlidingPoint->Forward() : GetEntity().Forward(); }
    /// Takes a pet down that way; at its end it looks `ahead`. Ends at once when the pet is sent on holiday.
    static Routine SlideDown(Ref<Entity> pet, std::vector<Vec3> path, Vec3 ahead, float speed);
    /// Frees the slide for the next pet.
    void Free() { wish = nullptr; }

    void OnDisabled() override;

    // Set in the scene.
    Ref<Entity> _startSlidingPoint, _endSlidingPoint;
    Curve slidePath;                               // without a track: share of the height still to go, over the way
    Ref<Entity> splinePath;                        // a track; may be absent
    float speed = 1;                               // metres a second
    Ref<PlayAnimationBehaviour> onSlideBehaviour;  // what a pet without that wish does on the slide
    FIELDS(_startSlidingPoint, _endSlidingPoint, slidePath, splinePath, speed, onSlideBehaviour)
    void Check(ContentCheck& check) const override;

private:
    Routine Ride();
    void LetGo();

    Ref<ISlideWish> wish;  // busy while it lives
    Ref<Item> rider;       // without that wish
};
