#include "game/Park/AnimatorControllerTP.h"

#include <algorithm>

REGISTER(AnimatorControllerTP)
REGISTER(Hopping)

void AnimatorControllerTP::OnEnabled() {
    states = anim->GetAll<AnimatorState>();
    for (const Ref<AnimatorState>& state : states) {
        state->onEnter.RemoveAll(this, &AnimatorControllerTP::StateChanged);
        state->onEnter.Add(this, &AnimatorControllerTP::StateChanged);
    }
}

void AnimatorControllerTP::OnStart() { tpc->OnJump.Add(this, &AnimatorControllerTP::Jumped); }

void AnimatorControllerTP::Jumped() {
    BrakeEmoji();
    anim->SetTrigger("Jump");
}

void AnimatorControllerTP::BrakeEmoji() { anim->Play("Locomotion", 0, 0, 0.12f); }

float AnimatorControllerTP::SpeedStep(float push, int levels) {
    if (levels < 2 || push <= 0) return push;
    const float step = 1 / float(levels - 1);
    return step * std::floor((push + step) / step);
}

void AnimatorControllerTP::OnFrame() {
    const float push = glm::length(Vec2(tpc->horizontalAxis, tpc->verticalAxis));
    anim->SetFloat("Speed", SpeedStep(push, locomotionAnimationsCount));
    const bool mayMove = !movement || movement->IsActionAllowed();
    if (push > 0 && mayMove && _currentState && _currentState->state == "Emoji" && _currentState->running) BrakeEmoji();
}

// ---- hops ----

void Hopping::OnStart() {
    originalJumpForce = tpc->jumpSpeed;
    tpc->OnJump.Add(this, &Hopping::Jumped);
}

void Hopping::Jumped() {
    if (hoppingMultipliers.empty()) return;
    tpc->jumpSpeed = hoppingMultipliers[size_t(currentHopping)] * originalJumpForce;
    jumpTimer = coolDown;
    currentHopping = std::min(currentHopping + 1, int(hoppingMultipliers.size()) - 1);
}

void Hopping::OnFrame() {
    if (jumpTimer <= 0 || !tpc->IsGrounded()) return;
    jumpTimer -= Time::Delta();
    if (jumpTimer > 0) return;
    currentHopping = 0;
    tpc->jumpSpeed = originalJumpForce;
}
