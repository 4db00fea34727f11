#include "game/Wishes/WishBehaviour.h"

/// Cowers high up and looks down, until somebody lifts it off.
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
    /// Called away it is afraid no longer. In the paws it first hears that it was rescued.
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
