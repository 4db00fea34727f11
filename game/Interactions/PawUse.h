#pragma once
#include "game/Items/InterfaceApplyItem.h"

/// What a click on a thing does now. Of all that it could do, the last of these.
enum class PawUse {
    Nothing,
    Offer,    // opens a window that offers something, mostly for a price; only for a player who aims at the thing
    Refusal,  // the paws wag "no", and the thing tells why
    Swap,     // the paws put down what they hold, because the thing is for bare ones
    Either,   // it works with what the paws hold and would with bare ones, as a door does
    Use       // it works with the paws as they are: it takes what they hold, or bare ones can take or use it
};
/// `held` is what the paws hold, null when they are bare.
PawUse AskPaws(const Ref<Item>& held, const Ref<IInteractable>& thing);
