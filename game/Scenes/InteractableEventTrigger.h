#pragma once
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Items/InterfaceApplyItem.h"

/// Tells the whole game when the player's paws touch it.
class InteractableEventTrigger final : public InterfaceApplyItem {
public:
    void Apply(Ref<Item>, Ref<IItemHolder>) override { Events<GameEvents>::Invoke(triggerEvent, data); }

    GameEvents triggerEvent = GameEvents::OnSwitchSceneMenu;
    Ref<Entity> data;
    FIELDS(triggerEvent, data)
};
