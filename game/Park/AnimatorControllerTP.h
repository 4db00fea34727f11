#pragma once
#include "game/Hands/AnimatorState.h"
#include "game/Park/Ravidoduz.h"
#include "game/Park/ThirdPersonController.h"

/// Plays the animations of the player's body: walking, jumping, and an emoji that ends as soon as the player walks on.
class AnimatorControllerTP final : public Component {
public:
    void StateChanged(Ref<AnimatorState> state) { _currentState = state; }
    /// Breaks a running emoji off.
    void BrakeEmoji();
    /// The value of "Speed" for a push of the stick: one of `levels` steps.
    static float SpeedStep(float push, int levels);

    void OnEnabled() override;
    void OnStart() override;
    void OnFrame() override;

    // Set in the scene.
    Ref<Animator> anim;
    Ref<ThirdPersonController> tpc;
    Ref<Ravidoduz> ravidoduz;
    int locomotionAnimationsCount = 4;
    Ref<GameAction> movement;
    FIELDS(anim, tpc, ravidoduz, locomotionAnimationsCount, movement)
    void Check(ContentCheck& check) const override {
        check.Needs(anim, "anim");
        check.Needs(tpc, "tpc");
    }

private:
    void Jumped();
    std::vector<Ref<AnimatorState>> states;
    Ref<AnimatorState> _currentState;
};

/// Makes jumps that follow each other at once higher and higher.
class Hopping final : public Component {
public:
    void OnStart() override;
    void OnFrame() override;

    // Set in the scene.
    Ref<ThirdPersonController> tpc;
    std::vector<float> hoppingMultipliers{1.2f, 1.5f};  // of the take-off speed: second jump, third ...
    float coolDown = 0.25f;                             // seconds on the ground that keep the chain alive
    FIELDS(tpc, hoppingMultipliers, coolDown)
    void Check(ContentCheck& check) const override {
        check.Needs(tpc, "tpc");
        check.That(!hoppingMultipliers.empty(), "hoppingMultipliers must hold at least one");
    }

private:
    void Jumped();
    int currentHopping = 0;
    float originalJumpForce = 0, jumpTimer = 0;
};
