#include "game/Toys/TennisMachine.h"

#include "game/Common/Utils.h"
#include "game/Items/HandsAnimationSettings.h"

REGISTER(TennisMachine, InterfaceApplyItem)

bool TennisMachine::IsAppropriateItem(Ref<Item> item) { return dynamic_cast<TennisBall*>(item.Get()); }

void TennisMachine::Apply(Ref<Item> item, Ref<IItemHolder> holder) {
    TennisBall* given = dynamic_cast<TennisBall*>(item.Get());
    if (!given || ball) return;
    ball = given;
    if (holder) holder->Remove();
    ball->GetEntity().SetParent(nullptr);
    ball->SetPhysics(false);
    if (ballPlace) Toss(ball->EntityRef(), ballPlace->Position(), ballPlace->Rotation());
    ball->busy = true;
    ball->StayOut(true);  // the ball must not be put back to its place while it waits here for a pet
    StartRoutine(Shoot());
    onApply(item);
}

Routine TennisMachine::Shoot() {
    MyDebug::Log("Wait", this);
    while (!canShoot) AWAIT(NextFrame());
    AWAIT(Seconds(0.5));
    const Ref<TennisBall> shot = ball;
    MyDebug::Log("Shoot", this);
    Release();
    if (shot && ballPlace) shot->ItemRigidbody()->SetVelocity((ballPlace->Forward() + UP * 0.5f) * shootForce);
}

void TennisMachine::Release() {
    const Ref<TennisBall> left = std::exchange(ball, nullptr);
    if (!left) return;
    left->busy = false;
    left->StayOut(false);
    left->SetPhysics(true);
}
