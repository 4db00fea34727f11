#include "game/Hands/HandsAnimations.h"

#include <algorithm>
#include <cmath>

REGISTER(HandsAnimations)
REGISTER(HandsMoving)

void HandsAnimations::OnCreated() {
    if (!armsAnimator) armsAnimator = GetInChildren<Animator>(true);
    if (!bipedIK) bipedIK = GetInChildren<ArmReach>(true);
    if (armsAnimator) armsAnimator->onClipEvent.Add(this, &HandsAnimations::HearEvent);
}

void HandsAnimations::Finish() {
    // Emptied before the call, because the callback may start the next clip and so set a new callback.
    const Callback<> finished = std::exchange(animationFinished, {});
    finished();
}

void HandsAnimations::Play(Ref<AnimationClip> clip, float crossTime, Callback<> onFinished) {
    Finish();
    animationFinished = std::move(onFinished);
    if (!clip || !armsAnimator) {
        Log::Error(this, "[HandsAnimations] there is no clip to play; it counts as finished");
        return Finish();
    }
    armsAnimator->PlayClip(clip, crossTime, SIMPLE_LAYER);
    animationPlaying = true;
}

void HandsAnimations::HearEvent(const std::string& event) {
    if (animationPlaying && event == "Action") Finish();
}

void HandsAnimations::ResetIKWeights() {
    leftHandPosWeight = leftHandRotWeight = leftElbowWeight = 0;
    rightHandPosWeight = rightHandRotWeight = rightElbowWeight = 0;
    OnFrame();
}

void HandsAnimations::OnFrame() {
    if (bipedIK) {
        bipedIK->left.positionWeight = leftHandPosWeight;
        bipedIK->left.rotationWeight = leftHandRotWeight;
        bipedIK->left.elbowWeight = leftElbowWeight;
        bipedIK->right.positionWeight = rightHandPosWeight;
        bipedIK->right.rotationWeight = rightHandRotWeight;
        bipedIK->right.elbowWeight = rightElbowWeight;
    }
    if (!armsAnimator) return;
    const int fingers = armsAnimator->FindLayer("Fingers");
    const float weight = armsAnimator->LayerWeight(fingers);
    if (std::abs(weight - fingersLayerWeight) > 0.001f)
        armsAnimator->SetLayerWeight(fingers, Blend(weight, fingersLayerWeight, 10 * Time::Delta()));
    if (animationPlaying && armsAnimator->IsAtEnd(SIMPLE_LAYER)) {
        animationPlaying = false;
        armsAnimator->PlayClip(nullptr, 0.12f, SIMPLE_LAYER);
        Finish();
    }
}

void HandsMoving::OnFrame() {
    if (!anim) anim = GetInChildren<Animator>(true);
    if (!fpc) fpc = GetInParents<FirstPersonController>();
    if (anim && fpc) anim->SetFloat("Walk", std::min(1.0f, glm::length(Vec2(fpc->horizontalAxis, fpc->verticalAxis))));
}

void HandsMoving::OnLateFrame() {
    if (!fixHandsHeight) return;
    Vec3 place = GetEntity().LocalPosition();
    place.y = handsHeight;
    GetEntity().SetLocalPosition(place);
}
