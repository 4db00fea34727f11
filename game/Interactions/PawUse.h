#pragma once
#include "game/Items/InterfaceApplyItem.h"

/// What the paws could do with a thing now. `held` is what they hold, null when they are bare.
struct PawUse {
    /// They could take it, or something there takes what they hold.
    static bool IsPossible(const Ref<Item>& held, const Ref<IInteractable>& thing);
    /// It takes what they hold, and would not take bare ones: a pet that waits for its toy, an empty bowl.
    static bool IsMeantFor(const Ref<Item>& held, const Ref<IInteractable>& thing);
    /// Whether full ones are emptied for it: not for what only has something to sell.
    static bool IsWorthFreePaws(const Ref<IInteractable>& thing);
};
