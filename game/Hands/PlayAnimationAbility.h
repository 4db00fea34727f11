#pragma once
// Animations that the paws play together with a partner: punching the training dummy, petting a pet that the player
// carries.

#include "game/Hands/TakeItemAbility.h"

class IAnimationsTransaction;

class PlayAnimationAbility final : public InteractAbility {
public:
    struct AnimationInfo {
        Ref<HandsAnimationSettings> animation;
    };
    struct PairSettings {
        // Played once at the start; played between the partner's clips; both may be null.
        Ref<HandsAnimationSettings> Prepare, Idle;
    };

    // ---- for the dispatcher ----
    bool CanUse(Ref<IInteractable> interactable) override;
    bool InteractWith(Ref<IInteractable> interactable) override;
    /// True from the first animation with a partner until one of the two ends the pairing.
    bool running() const override { return !isFree; }

    // ---- for partners ----
    void Pair(Ref<IAnimationsTransaction> target);
    /// `ressetHands` also ends the idle clip.
    void Disconnect(bool ressetHands);
    void ResetHands();
    void SetHandsIdle(Ref<AnimationClip> clip, HandsAnimationSettings::Hand hand) {
        animController->PlayClip(clip, hand);
    }
    bool IsFreeHands() const { return !takeItemAbility || !takeItemAbility->CurrentItem(); }

    void OnFrame() override;

    // Set in the scene.
    Ref<TakeItemAbility> takeItemAbility;
    Ref<HandsAnimations> anim;
    Ref<PlayerAnimatorController> animController;
    FIELDS(takeItemAbility, anim, animController)

private:
    static constexpr const char* DoneAnimationEventKey = "Done";
    void FinishAnimation(Ref<IAnimationsTransaction> target);

    bool isFree = true;
    int clipOfMine = 0;  // PlayerAnimatorController::ClipsStarted() for the last clip of the pairing
    Ref<HandsAnimationSettings> idleAnimation;
    Ref<IAnimationsTransaction> pairedTarget;
};

/// A partner of the paws' animations. It decides which comes next, and when the pairing ends.
class IAnimationsTransaction {
public:
    virtual ~IAnimationsTransaction() = default;
    virtual bool IsReady() { return true; }
    /// Fills in what the paws play next. Leave it unchanged to play nothing.
    virtual void GetAnimation(PlayAnimationAbility::AnimationInfo& info) = 0;
    /// At each extra event of the clip.
    virtual void ApplyAnimationEvent(const std::string& animationEventKey) = 0;
    /// At the clip's end.
    virtual void Interact() = 0;
    virtual void Pair(Ref<PlayAnimationAbility> player, PlayAnimationAbility::PairSettings& settings) = 0;
    virtual void Disconnect() = 0;
};
