#include "game/Wishes/Cards/WishChecker.h"

#include "game/Scenes/SceneObject.h"

Ref<Item> WishChecker::Held() {
    if (!hands) hands = SceneObject::Find<IItemHolder>("Player");
    return hands ? hands->CurrentItem() : nullptr;
}

void WishChecker::OnFrame() {
    if (!wish || !box || !box->GetEntity().Active()) return Destroy(this);
    waitingStepInd = WaitedStep(waitingStepInd);
    if (!wish->IsActive() && !wish->WasActivated) return;
    wasSatisfied = wasSatisfied || wish->State() == WishBehaviourState::Satisfied;
    if (wasSatisfied) waitingStepInd = box->NumSteps();
    if (waitingStepInd == prevWaitedStep || skipFrames-- > 0) return;
    for (int step = prevWaitedStep - 1; step >= waitingStepInd; --step) box->ErrorSubline(step);
    for (int step = prevWaitedStep; step < waitingStepInd; ++step) box->CompleteSubline(step);
    prevWaitedStep = waitingStepInd;
    skipFrames = 5;
}

REGISTER(WishChecker)
