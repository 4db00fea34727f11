#pragma once
#include "game/Items/InterfaceApplyItem.h"

/// The box that starts a game when the player taps it while a pet waits in it. Without a pet it is any other box.
class HideAndSeekStartBox final : public InterfaceApplyItem {
public:
    bool Active() const override { return isWaiting && InterfaceApplyItem::Active(); }
    bool CanApply(Ref<Item>) override { return isWaiting; }
    void OnInteract(IInteractAbility& ability) override {
        InterfaceApplyItem::OnInteract(ability);
        OnInteracted();
    }
    Event<> OnInteracted;
    bool isWaiting = false;
};

/// Where a pet hides: never twice in a row in the same box.
class HideAndSeekBoxes final : public Component {
public:
    Ref<Entity> GetStartBox();
    Ref<Entity> GetRandomBox();
    /// Whether a tap on the start box would start a game.
    void SetWaiting(bool waiting) {
        if (StartBox) StartBox->isWaiting = waiting;
    }
    Event<> OnInteracted;  // the player has tapped the start box

    void OnCreated() override;

    std::vector<Ref<Entity>> boxes;
    Ref<HideAndSeekStartBox> StartBox;
    FIELDS(boxes, StartBox)

private:
    Ref<Entity> prevBox;
};
