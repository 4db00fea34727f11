#pragma once
#include "game/Items/IItemHolder.h"

/// An element of the HUD that is there only while the player has something in the paws and may do something else with it.
/// Others may switch the element itself on and off as they like.
class ShownWithItem final : public Component {
public:
    void OnEnabled() override { Show(false); }
    void OnFrame() override;

    bool onlyPets = false;
    FIELDS(onlyPets)

private:
    void Show(bool isShown);
    Ref<IItemHolder> holder;
    bool isShownNow = false;
    float busyFor = 0;                    // seconds in which the paws have been at work
    static constexpr float SHORT = 0.5f;  // not worth a change
};
