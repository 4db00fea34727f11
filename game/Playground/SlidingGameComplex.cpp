#include "game/Playground/SlidingGameComplex.h"

#include "engine/tween/Spline.h"
#include "game/Items/HandsAnimationSettings.h"
#include "game/Toys/Track.h"

REGISTER(SlidingGameComplex, InterfaceApplyItem)

bool SlidingGameComplex::CanApply(Ref<Item> item) { return item && item->IsPet() && !wish; }

void SlidingGameComplex::Apply(Ref<Item> item, Ref<IItemHolder> holder) {
    if (!CanApply(item) || !_startSlidingPoint) return;
    if (holder) holder->Remove();
    Entity& pet = item->GetEntity();
    pet.SetParent(nullptr);
    wish = pet.Get<ISlideWish>();
    // A pet that does not want to slide is set down at its foot.
    const Ref<Entity> place = wish || !_endSlidingPoint ? _startSlidingPoint : _endSlidingPoint;
    pet.SetPlace(place->Position(), place->Rotation());
    if (wish) wish->AtSlide(this);
    onApply(item);
}

std::vector<Vec3> SlidingGameComplex::GetPath() const {
    constexpr float perMetre = 5;
    std::vector<Vec3> path;
    if (splinePath && splinePath->Children().size() > 1) {
        const Spline track(PointsOf(splinePath));
        const int steps = int(track.Length() * perMetre);
        for (int i = 0; i <= steps; ++i) path.push_back(track.At(float(i) / perMetre));
        return path;
    }
    if (!_startSlidingPoint || !_endSlidingPoint) return path;
    constexpr int steps = 20;
    const Vec3 start = _startSlidingPoint->Position(), end = _endSlidingPoint->Position();
    path.push_back(start);
    for (int i = 1; i <= steps; ++i) {
        const float t = float(i) / steps;
        Vec3 point = start + (end - start) * t;
        point.y = start.y + (end.y - start.y) * (1 - slidePath.At(t));
        path.push_back(point);
    }
    return path;
}

void SlidingGameComplex::Check(ContentCheck& check) const {
    check.Needs(_startSlidingPoint, "_startSlidingPoint");
    check.Needs(_endSlidingPoint, "_endSlidingPoint");
}
