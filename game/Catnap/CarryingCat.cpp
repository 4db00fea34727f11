/*
 * Carries a pet on the creature's back for a limited time. Activate() adds a RideOnCatnap to the
 * pet, and that behaviour holds the pet in place until Dismount() lowers its flag and Job() runs
 * out. Its Exit() sets the pet down and raises Dismounted, on which CarryingCat forgets the rider
 * and can take another one. The countdown ends no ride by itself: it sets a flag that
 * FinishCarryingCatBehaviour reads.
 */
#include "game/Catnap/CarryingCat.h"

REGISTER(RideOnCatnap, PetBehaviour)
REGISTER(CarryingCat)

// ---- the pet's side ----

void RideOnCatnap::PutOnCatnap(Ref<Entity> place, Ref<AnimationsContainer> pose, Ref<CarryingCat> carrier) {
    carryingCat = carrier;
    const Ref<Item> item = ai->Get<Item>();
    if (item) {
        item->RemoveHolder();
        item->busy = true;
    }
    pet->SetEnabled(false);
    Body().SetParent(place);
    Body().SetPlace(place->Position(), place->Rotation());
    ridingPose = pose;
}

void RideOnCatnap::Enter() {
    PetBehaviour::Enter();
    pet->SetEnabled(false);  // the player's paws have switched the body on when they let go
    if (const Ref<Animation> riding = ridingPose ? ridingPose->GetAnimation(skeletonType) : nullptr)
        controller->Play(riding);
}

void RideOnCatnap::TeleportVfx() {
    const Ref<Pet> self = ai->Get<Pet>();
    if (self && self->PetFXController()) self->PetFXController()->PlayTeleportEffect(1.2f, 0.9f);
}

Routine RideOnCatnap::Job() {
    while (isActive) AWAIT(NextFrame());
}

void RideOnCatnap::Exit() {
    PetBehaviour::Exit();
    // Destroying the component below can lead to OnDisabled(), which calls Exit() again. With
    // isOver already set, the pet is not put down twice.
    if (std::exchange(isOver, true) || !ai || !pet) return;
    if (const Ref<Item> item = ai->Get<Item>()) item->busy = false;
    Body().SetParent(nullptr);
    // Turned level with the ground, since the seat may have left the pet tilted.
    Body().SetRotation(LookRotation(AlongGround(Body().Forward())));
    pet->SetEnabled(true);
    if (carryingCat) {  // the pet hops down to the left or right
        const Entity& carrier = carryingCat->GetEntity();
        // One metre from the creature's middle: a draw of 0.3 gives -1 and so the left side, 0.7
        // the right.
        const Vec3 side = carrier.Position() + carrier.Right() * (Random::Value() < 0.5f ? -1.0f : 1.0f);
        condition->SimplePath(Body().Position(), side);
        if (condition->poi) {  // then it walks on to its old goal, or to where a wish has called it
            std::vector<Vec3> onwards;
            // The second stretch starts at the landing place, not at the pet, so that it joins the
            // end of the hop without a gap.
            condition->poi->GetPath(side, nullptr, onwards, ai->agentName);
            condition->path.insert(condition->path.end(), onwards.begin(), onwards.end());
        }
        condition->SetTargetPoints(Body().Position(), side);
        condition->pathIsValid = true;
        condition->idleTimer = 0;
        condition->SetTeleporting(false);
    }
    ai->RemoveBehavior(this);
    Destroy(this);
    Dismounted();
}

void RideOnCatnap::OnDisabled() {
    if (!isOver && !Application::Quitting()) Exit();
}

// ---- the creature's side ----

void CarryingCat::Activate(Ref<Item> item, Ref<IItemHolder>) {
    const Ref<PetAI> mind = item ? item->Get<PetAI>() : nullptr;
    if (isCarryingActive) return;
    if (!mind) return Log::Error(this, "PetAI component is not exist");
    isCarryingActive = isStarting = true;
    rider = mind->GetEntity().Add<RideOnCatnap>();
    mind->AddBehavior(Ref<PetBehaviour>(rider));
    // Subscribed before the pet is seated, so the end of the ride is noticed however early it
    // comes.
    rider->Dismounted.Add(this, &CarryingCat::OnDismounted);
    rider->PutOnCatnap(_placePoint, _catOnCatnapAnimation, this);
    isTimerPaused = isTimerFinished = false;
    remainingTime = _carryingDuration;
    ReportCatnap("cat_riding");
}

void CarryingCat::OnFrame() {
    if (!isCarryingActive || isTimerFinished || isTimerPaused) return;
    // A pause keeps the time that is left: paused after 2 of 5 seconds, the ride has 3 to go.
    remainingTime -= Time::Delta();
    isTimerFinished = remainingTime <= 0;
}

void CarryingCat::Dismount() {
    if (rider) rider->Dismount();
}
void CarryingCat::PlayTeleportToCat() {
    if (rider) rider->TeleportVfx();
}

void CarryingCat::OnDismounted() {
    rider = nullptr;
    isCarryingActive = isStarting = false;
}

// When the creature is removed, so are all its children. The pet must get off first.
void CarryingCat::OnDisabled() {
    // Exit() is called directly because Dismount() only lowers a flag, which Job() would notice on
    // a later frame, too late for a pet that is still a child here.
    if (rider && !Application::Quitting()) rider->Exit();
}
