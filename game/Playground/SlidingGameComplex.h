#pragma once
#include "engine/tween/Curve.h"
#include "game/Items/InterfaceApplyItem.h"

class SlidingGameComplex;

/// A wish to slide, as the slide knows it.
class ISlideWish {
public:
    virtual ~ISlideWish() = default;
    /// It stands at the top.
    virtual void AtSlide(Ref<SlidingGameComplex> slide) = 0;
};

/// The slide. One pet at a time; the pet slides by itself.
class SlidingGameComplex final : public InterfaceApplyItem {
public:
    bool CanInteract(Ref<Item> item) override { return CanApply(item); }
    bool CanApply(Ref<Item> item) override;
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;
    /// The way down, about five points a metre.
    std::vector<Vec3> GetPath() const;
    Vec3 EndForward() const { return _endSlidingPoint ? _endSlidingPoint->Forward() : GetEntity().Forward(); }
    /// For the next one.
    void Free() { wish = nullptr; }

    // Set in the scene.
    Ref<Entity> _startSlidingPoint, _endSlidingPoint;
    Curve slidePath;         // without a track: share of the height still to go, over the way
    Ref<Entity> splinePath;  // a track; may be absent
    FIELDS(_startSlidingPoint, _endSlidingPoint, slidePath, splinePath)
    void Check(ContentCheck& check) const override;

private:
    Ref<ISlideWish> wish;  // busy while it lives
};
