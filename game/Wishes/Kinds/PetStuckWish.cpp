#include "game/Common/StringConstants.h"
#include "game/Pets/PetAI.h"
#include "game/Wishes/WishBehaviour.h"

/// The pet's head is stuck between bars, and the player must pull it out.
class PetStuckWishBehaviour final : public WishBehaviour {
public:
    Routine WaitAtPoint() override {
        targetPoint = poi ? poi->targetObject : nullptr;
        KeepPet(true);
        pet->SetEnabled(false);
        applyRootMotion = true;
        std::vector<Ref<Animation>> steps;
        for (const Ref<AnimationsContainer>& step : animations)
            if (const Ref<Animation> one = step ? step->GetAnimation(skeletonType) : nullptr) steps.push_back(one);
        if (!steps.empty()) controller->Play(steps.front());
        AWAIT(Pause(1));
        fitTarget = true;
        if (steps.size() > 1) controller->Play(steps.back());
        AWAIT(Pause(2));
        pet->SetEnabled(true);
        PlayWishSound(defaultRepeatAudioClipIDS);
        const bool isActivated = Guarded(this, "[Wish] activating a stuck pet", [this] { Activate(); });
        KeepPet(false);
        if (!isActivated) Break();
        while (IsActive()) AWAIT(NextFrame());
    }
    Routine WishJob() override { co_return; }
    void OnAnimatorMoveCallback() override {
        if (!fitTarget || !targetPoint) return WishBehaviour::OnAnimatorMoveCallback();
        Body().SetPosition(Blend(Body().Position(), targetPoint->Position(), 6 * Time::Delta()));
        Body().SetRotation(BlendTurn(Body().Rotation(), targetPoint->Rotation(), 6 * Time::Delta()));
    }
    void OnHands(Ref<Item> taken) override {
        if (IsActive()) Satisfied();
        WishBehaviour::OnHands(taken);
    }
    /// The wish has no button of its own: the player acts on the pet itself, by picking it up.
    Ref<IInteractable> Interface() override { return item; }
    bool IsUpset() const override { return true; }
    bool CanTakeAsItem() override { return true; }
    bool IsSatisfiedInPaws() const override { return true; }
    bool CanInteract(Ref<Item> with) override { return !with; }
    bool CanApply(Ref<Item> with) override { return !with && IsActive(); }

    std::vector<Ref<AnimationsContainer>> animations;  // how it gets caught, and how it struggles
    FIELDS(animations)
    void Check(ContentCheck& check) const override {
        WishBehaviour::Check(check);
        check.That(!animations.empty(), "animations are missing");
    }

protected:
    void GiveBack() override { fitTarget = false; }

private:
    Ref<Entity> targetPoint;
    bool fitTarget = false;  // while true, the pet is moved to `targetPoint`
};

REGISTER(PetStuckWishBehaviour, WishBehaviour)
