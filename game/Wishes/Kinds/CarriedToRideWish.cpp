#include "game/Wishes/Kinds/CarriedToRideWish.h"

REGISTER(CarriedToRideWish, WishBehaviour)

void CarriedToRideWish::Board() {
    isAboard = true;
    KeepPet(true);
}

bool CarriedToRideWish::IsValid(PetBehaviourCondition& blackboard) {
    return isAboard ? State() != WishBehaviourState::Done : WishBehaviour::IsValid(blackboard);
}

void CarriedToRideWish::Enter() {
    WishBehaviour::Enter();
    if (!running || !isAboard) return;
    StayHere();
    pet->SetEnabled(false);
    Play(anim);
}

Routine CarriedToRideWish::PrepareAtPoint() {
    if (!isAboard) AWAIT(WishBehaviour::PrepareAtPoint());
}

Routine CarriedToRideWish::WaitAtPoint() {
    // `Satisfied()` would ignore a wish that was interrupted when the player picked the pet up.
    if (isAboard) co_return SetSatisfied();
    AWAIT(ActivationJob());
    while (!isAboard) AWAIT(NextFrame());
}
