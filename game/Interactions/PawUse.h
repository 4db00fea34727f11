#pragma once
#include "game/Items/InterfaceApplyItem.h"

/// What the paws could do with a thing now. `held` is what they hold, null when they are bare.
struct PawUse {
    /// The paws could take the thing, or something on the thing accepts what they hold.
    static bool IsPossible(const Ref<Item>& held, const Ref<IInteractable>& thing);
    /// The thing accepts what the paws hold, but not empty paws: a pet that waits for its toy, an empty bowl.
    static bool IsMeantFor(const Ref<Item>& held, const Ref<IInteractable>& thing);
    /// Whether the player would put down what the paws hold to use this thing. False for things that only offer
    /// something for sale.
    static bool IsWorthFreePaws(const Ref<IInteractable>& thing);
};
