#include "game/Hands/PlayAnimationAbility.h"

REGISTER(PlayAnimationAbility, InteractAbility)

static IAnimationsTransaction* PartnerOf(const Ref<IInteractable>& interactable) {
    return interactable ? dynamic_cast<IAnimationsTransaction*>(interactable.Get()) : nullptr;
}

bool PlayAnimationAbility::CanUse(Ref<IInteractable> interactable) {
    IAnimationsTransaction* target = PartnerOf(interactable);
    if (!target || !target->IsReady()) return false;
    // The player can pet the pet in the paws. Any other held item leaves no paw free for a partner.
    const bool isCarried = !IsFreeHands() && takeItemAbility->CurrentItem()->Get<IAnimationsTransaction>() == target;
    return (IsFreeHands() || isCarried) && InteractAbility::CanUse(interactable);
}

bool PlayAnimationAbility::InteractWith(Ref<IInteractable> interactable) {
    const Ref<IAnimationsTransaction> target = PartnerOf(interactable);
    if (!target) return false;
    if (!(pairedTarget == target)) Pair(target);
    AnimationInfo info;
    target->GetAnimation(info);
    if (!info.animation) return true;

    if (info.animation->type == HandsAnimationSettings::Type::Generic) {
        Log::Error(this, "Using unsupported animation type " + EnumName(info.animation->type) + "!");
        anim->Play(info.animation->clip, info.animation->Duration(),
                   Callback<>(this, [this, target] { FinishAnimation(target); }));
        return true;
    }
    PlayerAnimatorController::Callbacks callbacks;
    for (const std::string& key : info.animation->addedAnimationEventKeys) {
        const Callback<> hear(this, [target, key] {
            if (target) target->ApplyAnimationEvent(key);
        });
        callbacks.push_back({key, hear});
    }
    callbacks.push_back({DoneAnimationEventKey, Callback<>(this, [this, target] { FinishAnimation(target); })});
    animController->PlayClip(info.animation->clip, info.animation->hand, 1, nullptr, std::move(callbacks));
    clipOfMine = animController->ClipsStarted();
    return true;
}

void PlayAnimationAbility::FinishAnimation(Ref<IAnimationsTransaction> target) {
    if (target) target->Interact();
    ResetHands();
}

void PlayAnimationAbility::Pair(Ref<IAnimationsTransaction> target) {
    if (pairedTarget) Disconnect(true);
    isFree = false;
    PairSettings settings;
    target->Pair(this, settings);
    idleAnimation = settings.Idle;
    pairedTarget = target;
    ResetHands();
    if (settings.Prepare)
        animController->PlayClip(settings.Prepare->clip, settings.Prepare->hand, 1, nullptr,
                                 {{DoneAnimationEventKey, Callback<>(this, &PlayAnimationAbility::ResetHands)}});
    clipOfMine = animController->ClipsStarted();
}

void PlayAnimationAbility::ResetHands() {
    animController->ResetHands();
    if (idleAnimation) SetHandsIdle(idleAnimation->clip, idleAnimation->hand);
    clipOfMine = animController->ClipsStarted();
}

void PlayAnimationAbility::Disconnect(bool ressetHands) {
    // Emptied before the call, because the partner may call Disconnect() in turn.
    const Ref<IAnimationsTransaction> target = std::exchange(pairedTarget, nullptr);
    if (target) target->Disconnect();
    if (ressetHands) {
        idleAnimation = nullptr;
        ResetHands();
    }
    isFree = true;
}

void PlayAnimationAbility::OnFrame() {
    if (isFree) return;
    // The paws do something else now, such as taking a pet. A pairing that ended later would open them again.
    const bool isReplaced = clipOfMine != animController->ClipsStarted();
    if (isReplaced) idleAnimation = nullptr;
    // A partner that was destroyed cannot end the pairing, and the paws would stay busy for ever.
    if (isReplaced || !pairedTarget) Disconnect(!isReplaced);
}
