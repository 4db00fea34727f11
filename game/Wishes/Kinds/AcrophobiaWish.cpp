#include "game/Wishes/WishBehaviour.h"

/// The pet cowers on something high and looks down, until the player lifts it off.
class AcrophobiaWishBehaviour final : public WishBehaviour {
public:
    void Enter() override {
        WishBehaviour::Enter();
        const Ref<Entity> below = poi ? poi->targetObject : nullptr;
        if (!running || !below) return;
        condition->SetTargetPoints(below->Position(), condition->targetPoint);
        lookDirection = below->Forward();
        lookRotation = LookRotation(lookDirection);
    }
    Routine WaitAtPoint() override {
        AWAIT(ActivationJob());
        Play(anim);
        PlayWishSound(defaultRepeatAudioClipIDS);
        while (IsActive()) AWAIT(NextFrame());
    }
    Routine WishJob() override { co_return; }
    /// If something else calls the pet away, the wish ends unsatisfied. If the player has picked it up, `OnHands`
    /// satisfies the wish first.
    void Exit() override {
        WishBehaviour::Exit();
        if (!IsInPaws() && !Application::Quitting()) Done();
    }
    void OnHands(Ref<Item> taken) override {
        Satisfied();
        WishBehaviour::OnHands(taken);
    }
    bool IsUpset() const override { return true; }
    bool CanTakeAsItem() override { return true; }
    bool IsSatisfiedInPaws() const override { return true; }
    bool CanInteract(Ref<Item> with) override { return !with; }
};

REGISTER(AcrophobiaWishBehaviour, WishBehaviour)
