/*
 * Rolls a board along its spline and back with a pet parented to it. Apply() seats the pet and
 * starts Ride(), which moves the board once a frame through Roll() and ends in GetOff(). The pet
 * can leave earlier than the board stops, so running belongs to the ride and currPet to the rider.
 */
#include "game/Playground/SkateBoard.h"

#include "game/Items/HandsAnimationSettings.h"
#include "game/Pets/Pet.h"
#include "game/Toys/Track.h"

REGISTER(SkateBoard, InterfaceApplyItem)

void SkateBoard::OnStart() {
    if (placePoint) placePoint->SetParent(EntityRef());
}

void SkateBoard::Apply(Ref<Item> item, Ref<IItemHolder> holder) {
    const Ref<Pet> pet = item ? item->Get<Pet>() : nullptr;
    // The track and speed are checked before anything changes, so a refused pet stays with its
    // holder.
    if (!pet || !CanApply(item) || !placePoint || !CanRide(Spline(PointsOf(spline)), speed)) return;
    if (holder) holder->Remove();
    currPet = item;
    item->busy = true;
    pet->GetEntity().SetParent(placePoint);
    // Every other time the board rolls off backwards, but its rider looks ahead.
    pet->GetEntity().SetPlace(placePoint->Position(), placePoint->Rotation() * FromAxis(UP, negateRot ? 180.0f : 0.0f));
    const Ref<ISkateWish> wish = pet->Get<ISkateWish>();
    // A pet whose wish is not active yet gets the ordinary behaviour instead.
    if (wish && wish->IsWishing())
        wish->OnSkate();
    else if (const Ref<PetAI> mind = pet->Get<PetAI>())
        mind->AddBehavior(onSkateBehaviour);
    running = true;
    StartRoutine(Ride());
    onApply(item);
}

void SkateBoard::Roll(const Spline& track, float distance, bool isLookingAhead) {
    if (currPet && !currPet->GetEntity().Active()) LetGo();  // the pet was sent on holiday: the board rolls home alone
    GetEntity().SetPosition(track.At(distance));
    const Vec3 ahead = track.Tangent(distance) * (isLookingAhead ? 1.0f : -1.0f);
    GetEntity().SetRotation(BlendTurn(GetEntity().Rotation(), LookRotation(ahead), 5 * Time::Delta()));
}

Routine SkateBoard::Ride() {
    const Spline track(PointsOf(spline));
    const float length = track.Length();
    const auto step = [&](float distance) {
        // The floor of 0.01 keeps the board moving where the curve is zero. With the default
        // values it starts at 1.5 * 0.2 = 0.3 metres a second.
        return speed * Time::Delta() * std::max(0.01f, acceleration.At(distance / length));
    };
    for (float way = 0; way < length; way += step(way)) {
        Roll(track, way, !negateRot);
        AWAIT(NextFrame());
    }
    for (float way = length; way > 0; way -= step(way)) {
        Roll(track, way, negateRot);
        AWAIT(NextFrame());
    }
    // The board comes home facing the other way, so the next ride starts with that heading instead
    // of turning it round.
    negateRot = !negateRot;
    GetOff();
}

void SkateBoard::GetOff() {
    running = false;
    LetGo();
}

void SkateBoard::LetGo() {
    // Emptying currPet first makes a second call harmless, as when the pet left during the ride
    // and GetOff() follows.
    const Ref<Item> item = std::exchange(currPet, nullptr);
    if (!item) return;
    // A pet that was already moved elsewhere keeps its new parent.
    if (item->GetEntity().IsBelow(GetEntity())) item->GetEntity().SetParent(nullptr);
    item->busy = false;
    const Ref<PetAI> mind = item->Get<PetAI>();
    if (mind) mind->RemoveBehavior(onSkateBehaviour);
    const Ref<ISkateWish> wish = item->Get<ISkateWish>();
    if (wish && wish->IsWishing())
        wish->OnSkateDone();
    else if (mind)
        mind->Condition()->FindWayFromHere(mind->agentName);  // another wish may have given it a goal during the ride
}

void SkateBoard::OnDisabled() {
    if (running && !Application::Quitting()) GetOff();
}

void SkateBoard::Check(ContentCheck& check) const {
    check.Needs(onSkateBehaviour, "onSkateBehaviour");
    check.That(speed > 0, "speed is 0: the ride would never end");
}
