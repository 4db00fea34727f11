#pragma once
#include "engine/Prelude.h"
#include "engine/tween/Tween.h"
#include "game/Views/WorldButton.h"

/// While the player rides the creature, replaces the buttons for the paws with one button to get off. The key of the
/// main button then presses that one.
class ButtonCatnapSwitcher final : public Component {
public:
    void ActiveCatnapButtons() { Switch(true); }
    void ActivateBaseButtons() { Switch(false); }
    /// Null in scenes without a HUD.
    static Ref<ButtonCatnapSwitcher> Find() { return Scenes::Find<ButtonCatnapSwitcher>(); }

    void OnFrame() override;
    void OnDestroyed() override { movement.Stop(); }

    Ref<Entity> _actButton, _throwButton, _dismountButton, _putButton;
    float _animationDuration = 0.5f;  // seconds
    FIELDS(_actButton, _throwButton, _dismountButton, _putButton, _animationDuration)

private:
    void Switch(bool toCatnap);
    void HideOthers();
    std::vector<Ref<Entity>> Base() const { return {_actButton, _throwButton, _putButton}; }
    Sequence movement;
    bool isCatnapButtonActive = false;
    WorldButton act{"Act"};
};
