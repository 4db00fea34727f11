#include "game/Wishes/Kinds/StopFightAggressorWish.h"

#include "game/Pets/Pet.h"
#include "game/Wishes/WishesManager.h"

REGISTER(FightingWish, WishBehaviour)
REGISTER(StopFightAggressorWishBehaviour, FightingWish)

void StopFightAggressorWishBehaviour::Run(Ref<PointOfInterest>) { WishBehaviour::Run(FightPoint); }

void StopFightAggressorWishBehaviour::Enter() {
    WishBehaviour::Enter();
    onPosition = running;
}

void StopFightAggressorWishBehaviour::Exit() {
    WishBehaviour::Exit();
    onPosition = false;
}

Routine StopFightAggressorWishBehaviour::WaitAtPoint() {
    AWAIT(ActivationJob());
    while (waiting) AWAIT(NextFrame());
    SetHidden(false);
    Play(runAnim);
    applyRootMotion = applyGravity = true;
    AWAIT(Pause(1));
    WishesManager::Instance()->WishIsNotValid(this, false, false);
    for (;;) AWAIT(NextFrame());  // the withdrawn wish is destroyed at the end of this frame
}

void StopFightAggressorWishBehaviour::Leap(Ref<AnimationsContainer> jump) {
    applyRootMotion = true;
    Play(jump);
}

void FightingWish::SetHidden(bool hidden) {
    if (!HidePet(hidden)) return;
    applyRootMotion = false;
    for (const Ref<Collider>& collider : Get<Pet>()->colliders)
        if (collider) collider->SetEnabled(!hidden);
}
