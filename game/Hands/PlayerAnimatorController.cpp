#include "game/Hands/PlayerAnimatorController.h"

REGISTER(PlayerAnimatorController)

static const char* const HAND_SLOTS[] = {"RightHandClip", "LeftHandClip", "BothHandsClip"};

void PlayerAnimatorController::OnCreated() {
    if (!anim) anim = GetInChildren<Animator>(true);
    if (anim) anim->onClipEvent.Add(this, &PlayerAnimatorController::HearEvent);
}

void PlayerAnimatorController::PlayClip(Ref<AnimationClip> clip, HandsAnimationSettings::Hand hand, float speed,
                                        Ref<IAnimationEventListener> newListener, Callbacks newCallbacks) {
    const char* slot = HAND_SLOTS[int(hand)];
    const int layer = anim->FindLayer(slot);
    anim->Play(slot, layer, 0, 0.12f);  // while the slot still has the clip that now fades out
    anim->SetSlot(slot, clip);
    anim->SetLayerWeight(layer, clip ? 1.0f : 0.0f);
    anim->SetFloat("AnimationSpeed", speed);
    listener = newListener;
    callbacks = std::move(newCallbacks);
    ++clipsStarted;
}

void PlayerAnimatorController::ResetHands() {
    for (const char* slot : HAND_SLOTS) anim->SetLayerWeight(anim->FindLayer(slot), 0);
}

void PlayerAnimatorController::HearEvent(const std::string& event) {
    if (listener) listener->OnAnimationEvent(event);
    const Callbacks present = callbacks;  // a copy, because a callback may start the next clip and replace the list
    for (const Callback& entry : present)
        if (entry.name == event) entry.callback();
}
