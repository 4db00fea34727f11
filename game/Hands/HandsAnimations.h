#pragma once
// Plays single clips on a layer above all others of the paws' animator, and holds the weights with which the paws reach
// for the held item.

#include "engine/Prelude.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ArmReach.h"
#include "game/Player/FirstPersonController.h"

class HandsAnimations final : public Component {
public:
    /// `onFinished` is called at the clip's event "Action", or at its end. When an earlier clip still waits for that,
    /// its own `onFinished` is called first.
    void Play(Ref<AnimationClip> clip, float crossTime, Callback<> onFinished = {});
    void ResetIKWeights();
    void ResetCallBack() { animationFinished = {}; }
    bool IsPlaying() const { return animationPlaying; }

    float leftHandPosWeight = 0, leftHandRotWeight = 0, leftElbowWeight = 0;
    float rightHandPosWeight = 0, rightHandRotWeight = 0, rightElbowWeight = 0;
    float fingersLayerWeight = 0;  // 1: the toes close on a thing

    void OnCreated() override;
    void OnFrame() override;

    Ref<Animator> armsAnimator;  // its own when empty
    Ref<ArmReach> bipedIK;
    FIELDS(armsAnimator, bipedIK)

private:
    static constexpr int SIMPLE_LAYER = 5;  // the layer above all others in the paws' animator
    void Finish();
    void HearEvent(const std::string& event);
    Callback<> animationFinished;
    bool animationPlaying = false;
};

/// Lets the paws bob with the player's steps.
class HandsMoving final : public Component {
public:
    void OnStart() override { handsHeight = GetEntity().LocalPosition().y; }
    void OnFrame() override;
    void OnLateFrame() override;

    Ref<Animator> anim;              // its own when empty
    Ref<FirstPersonController> fpc;  // that of the player above it when empty
    bool fixHandsHeight = false;
    FIELDS(anim, fpc, fixHandsHeight)

private:
    float handsHeight = -1;
};
