#include "game/Hands/AnimatorState.h"

#include <cmath>

REGISTER(AnimatorState)
REGISTER(AnimationEventListener)

void AnimatorState::OnCreated() {
    const Ref<Animator> animator = Get<Animator>();
    if (!animator) return Log::Error(this, "there is no animator to follow");
    animator->onStateEnter.Add(this, &AnimatorState::Enter);
    animator->onStateRun.Add(this, &AnimatorState::Run);
    animator->onStateExit.Add(this, &AnimatorState::Leave);
}

void AnimatorState::Enter(const AnimatorStateInfo& info) {
    if (info.name != state) return;
    running = true;
    prevNormalizedPosition = normalizedPosition = 0;
    stateInfo = info;
    onEnter(this);
}

void AnimatorState::Run(const AnimatorStateInfo& info) {
    if (info.name != state) return;
    running = true;
    prevNormalizedPosition = normalizedPosition;
    normalizedPosition = info.position > 1 ? info.position - std::floor(info.position) : info.position;
    stateInfo = info;
}

void AnimatorState::Leave(const AnimatorStateInfo& info) {
    if (info.name != state) return;
    running = false;
    stateInfo = info;
    onExit(this);
}

void AnimationEventListener::OnCreated() {
    const Ref<Animator> animator = Get<Animator>();
    if (!animator) return Log::Error(this, "there is no animator to listen to");
    animator->onClipEvent.Add(this, &AnimationEventListener::HearEvent);
}
