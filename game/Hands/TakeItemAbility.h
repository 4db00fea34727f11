#pragma once
// The player's paws: take an item, carry it, put it down, throw it, use it, apply it. Every step is
// paced by the events of a clip.

#include "engine/tween/Tween.h"
#include "game/Hands/HandsAnimations.h"
#include "game/Hands/PlayerAnimatorController.h"
#include "game/Interactions/InteractionCommunicator.h"
#include "game/Items/InterfaceApplyItem.h"
#include "game/Views/WorldButton.h"

class TakeItemAbility final : public InteractAbility, public IItemHolder {
public:
    // ---- for the dispatcher ----
    bool CanUse(Ref<IInteractable> interactable) override;
    /// True only for an apply.
    bool InteractWith(Ref<IInteractable> interactable) override;
    bool Use() override;
    bool running() const override { return Animating; }

    // ---- for everybody ----
    Ref<Entity> Holder() override { return EntityRef(); }
    Ref<Item> CurrentItem() const override { return currentItem; }
    void Remove() override;
    void Put() override;
    void Throw(float speed, bool triggerEvent);
    /// Straight into the paws, without a clip.
    void Take(Ref<Item> item);
    /// Places it in the paws without holding it.
    void PlaceItem(Ref<Item> item);
    /// Lets go at once.
    void LeaveCurrentItem();
    /// Breaks off what the paws do. An item that was just being taken is given back to the world.
    void StopAnimations();
    void FinishAnimation();
    void ResetIKWeights();
    bool IsAnimating() const override { return Animating; }

    // Tuned by testers.
    static inline float PutSpeed = 0.8f, MaxPutSpeed = 1, ThrowSpeed = 3;
    static inline float AngleToDetectZeroSpeed = -17;  // degrees; looking further down, a dropped item only falls
    // Of put clips without events: seconds in which they fade in, and after which the item leaves the paws.
    static constexpr float GenericPutAnimCrossTime = 0.15f, GenericPutAnimActionDelay = 0.1f;

    void OnFrame() override;
    void OnDisabled() override { StopAnimations(); }

    // Set in the scene.
    Ref<Entity> rootTransform, pivotTransform, leftHandTransform, rightHandTransform, targetsParent;
    Ref<InteractableFinder> finder;
    Ref<InteractionCommunicator> interactionCommunicator;
    Ref<HandsAnimationSettings> takeAnimation, applyAnimation, errorAnimation;
    Ref<PlayerAnimatorController> animController;
    Ref<HandsAnimations> anim;
    Ref<Entity> rightHandIK, leftHandIK, rightElbowIK, leftElbowIK, cam;
    std::vector<std::string> putToInterract{"Interactive_Items/wish_Bath", "Interactive_Items/wish_slide"};
    bool log = false;  // tells what it can use
    float maxThrowSpeed = 25;
    FIELDS(rootTransform, pivotTransform, leftHandTransform, rightHandTransform, targetsParent, finder,
           interactionCommunicator, takeAnimation, applyAnimation, errorAnimation, animController, anim, rightHandIK,
           leftHandIK, rightElbowIK, leftElbowIK, cam, putToInterract, log, maxThrowSpeed)

private:
    using Hand = HandsAnimationSettings::Hand;

    /// Plays on the paw's layer with callbacks by event; a simple clip knows only its end, "Done".
    void PlayHands(Ref<HandsAnimationSettings> animation, float speed, Ref<Item> listener,
                   PlayerAnimatorController::Callbacks callbacks, float crossTime = 0.1f);
    void StartTake(Ref<Item> item);
    /// The thing comes to the paw in a moment, from wherever it lies.
    void PullIntoPaws(Ref<Item> item);
    void DoTake();
    bool StartApply(Ref<IInterfaceApplyItem> target, Ref<Object> targetObject);
    void FinishApply(Ref<IInterfaceApplyItem> target, bool canApply);
    void DoPut(bool triggerEvent);
    Routine PutAtEndOfFrame();
    void DoThrow(float speed, bool triggerEvent);
    Vec3 VelocityToAim(const Item& item) const;
    void Detach(Ref<Item> item);
    void EaseHands();
    /// Ends what the paws do, whatever their clip does.
    void GiveUp();
    void NoticeLosses();

    WorldButton put{"Put"}, toss{"Throw"};
    bool Animating = false, wasAnimating = false;
    int clipOfMine = 0;  // number of the clip that this ability waits for; 0: a simple one
    Ref<Item> takingItem, currentItem;
    Tween pulling;
    std::optional<Vec3> targetRightHandPos, targetLeftHandPos, targetRightElbowPos, targetLeftElbowPos;
    std::optional<Quat> targetRightHandRot, targetLeftHandRot;
};
