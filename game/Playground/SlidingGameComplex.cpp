/*
 * Sets a pet at the top of the slide and brings it down along a list of points. A pet with a slide
 * wish is handed to that wish, which keeps the slide occupied until Free() is called or the wish
 * is gone. Any other pet becomes the rider, and Ride() takes it through SlideDown() and then
 * LetGo(). The points come from GetPath(), either sampled from a track or computed between the two
 * end points.
 */
#include "game/Playground/SlidingGameComplex.h"

#include "engine/tween/Spline.h"
#include "game/Items/HandsAnimationSettings.h"
#include "game/Pets/Pet.h"
#include "game/Sound/SoundManager.h"
#include "game/Toys/Track.h"

REGISTER(SlidingGameComplex, InterfaceApplyItem)

bool SlidingGameComplex::CanApply(Ref<Item> item) { return item && item->IsPet() && !wish && !rider; }

void SlidingGameComplex::Apply(Ref<Item> item, Ref<IItemHolder> holder) {
    // Without a track and without both end points the path is empty, and the pet stays with its
    // holder.
    if (!CanApply(item) || !_startSlidingPoint || GetPath().empty()) return;
    if (holder) holder->Remove();
    Entity& pet = item->GetEntity();
    pet.SetParent(nullptr);
    pet.SetPlace(_startSlidingPoint->Position(), _startSlidingPoint->Rotation());
    wish = pet.Get<ISlideWish>();
    if (wish) {
        wish->AtSlide(this);
    } else {
        rider = item;
        StartRoutine(Ride());
    }
    onApply(item);
}

Routine SlidingGameComplex::Ride() {
    rider->busy = true;
    if (const Ref<PetAI> mind = rider->Get<PetAI>()) mind->AddBehavior(onSlideBehaviour);
    // The body is switched off while the slide sets the position itself; LetGo() switches it on
    // again.
    if (const Ref<CharacterBody> body = rider->Get<CharacterBody>()) body->SetEnabled(false);
    SoundManager::Instance()->PlaySound(AudioClipID::slide_movement, false, EntityRef());
    AWAIT(SlideDown(rider->EntityRef(), GetPath(), EndForward(), speed));
    // Reached also when SlideDown() ends early, so the rider is released in both cases.
    LetGo();
}

void SlidingGameComplex::LetGo() {
    // The exchange lets OnDisabled() call this without a rider, or after the ride has already
    // released it.
    const Ref<Item> pet = std::exchange(rider, nullptr);
    if (!pet) return;
    pet->busy = false;
    if (const Ref<CharacterBody> body = pet->Get<CharacterBody>()) body->SetEnabled(true);
    const Ref<PetAI> mind = pet->Get<PetAI>();
    if (!mind) return;
    mind->RemoveBehavior(onSlideBehaviour);
    mind->Condition()->FindWayFromHere(mind->agentName);  // a wish may have given it a goal while it was sliding
}

void SlidingGameComplex::OnDisabled() {
    if (!Application::Quitting()) LetGo();
}

Routine SlidingGameComplex::SlideDown(Ref<Entity> pet, std::vector<Vec3> path, Vec3 ahead, float speed) {
    for (size_t i = 1; i < path.size(); ++i) {
        const Vec3 way = path[i] - path[i - 1];
        const float length = glm::length(way);
        // A stretch of zero length is skipped, which avoids dividing by zero and looking along a
        // zero vector.
        for (float gone = 0; gone < length && length > 0; gone += speed * Time::Delta()) {
            if (!pet || !pet->Active()) co_return;
            pet->SetPosition(path[i - 1] + way * Clamp01(gone / length));
            // It leans with the slope.
            pet->SetRotation(BlendTurn(pet->Rotation(), LookRotation(way), 10 * Time::Delta()));
            AWAIT(NextFrame());
        }
    }
    if (pet && !path.empty()) pet->SetPlace(path.back(), LookRotation(AlongGround(ahead)));
}

std::vector<Vec3> SlidingGameComplex::GetPath() const {
    constexpr float perMetre = 5;
    std::vector<Vec3> path;
    if (splinePath && splinePath->Children().size() > 1) {
        const Spline track(PointsOf(splinePath));
        // Rounding down keeps the samples on the track: 3.1 metres give 15 steps, with points from
        // 0 to 3.0 metres.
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
        // A curve value of 1 means the start height and 0 the end height. From 2 metres down to 0,
        // a value of 0.25 gives 2 - 2 * 0.75 = 0.5.
        point.y = start.y + (end.y - start.y) * (1 - slidePath.At(t));
        path.push_back(point);
    }
    return path;
}

void SlidingGameComplex::Check(ContentCheck& check) const {
    check.Needs(onSlideBehaviour, "onSlideBehaviour");
    check.That(speed > 0, "speed is 0: the pet would stay up there");
}
