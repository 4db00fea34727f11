#pragma once
#include "game/Items/InterfaceApplyItem.h"

/// Tapped, it starts the game.
class HideAndSeekStartBox final : public InterfaceApplyItem {
public:
    void OnInteract(IInteractAbility& ability) override {
        InterfaceApplyItem::OnInteract(ability);
        OnInteracted();
    }
    Event<> OnInteracted;
};

/// Where a pet hides: never twice in a row in the same box.
class HideAndSeekBoxes final : public Component {
public:
    Ref<Entity> GetStartBox();
    Ref<Entity> GetRandomBox();
    Event<> OnInteracted;  // somebody has tapped the start box

    void OnCreated() override;

    std::vector<Ref<Entity>> boxes;
    Ref<HideAndSeekStartBox> StartBox;
    FIELDS(boxes, StartBox)

private:
    Ref<Entity> prevBox;
};
