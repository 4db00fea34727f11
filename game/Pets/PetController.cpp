#include "game/Pets/PetController.h"

REGISTER(PetController)

void PetController::OnCreated() {
    if (!characterController) characterController = Get<CharacterBody>();
    if (!animatorController) animatorController = GetInChildren<AnimatorController>(true);
    if (!behaviourMachine) behaviourMachine = Get<BehaviourMachine>();
    if (!petItem) petItem = Get<Item>();
    if (!animatorController) return;
    animatorController->onAnimatorMove.Add(this, &PetController::AnimatorMoved);
    const Ref<Animator> animator = animatorController->GetEntity().Get<Animator>();
    const auto hear = [this](const std::string& event) { OnAnimationEvent(event); };
    if (animator) animator->onClipEvent.Add(Callback<const std::string&>(this, hear));
}

void PetController::SetBehaviour(Ref<PetBehaviour> behaviour) {
    currentBehaviour = behaviour;
    if (behaviourMachine) behaviourMachine->SetState(behaviour);
}

void PetController::OnFrame() {
    if (behaviourMachine) behaviourMachine->UpdateState();
}

void PetController::OnAnimationEvent(std::string event) {
    if (currentBehaviour) currentBehaviour->OnAnimationEvent(event);
}

void PetController::AnimatorMoved() {
    if (warpPoint) {
        GetEntity().SetPosition(*warpPoint);
        warpPoint.reset();
        return;
    }
    const bool stands = Time::Delta() <= 0;  // the clock does, behind a window
    if (!stands && currentBehaviour && !(petItem && petItem->holder)) currentBehaviour->OnAnimatorMoveCallback();
    if (setPos) GetEntity().SetPosition(*setPos);
    setPos.reset();
}
