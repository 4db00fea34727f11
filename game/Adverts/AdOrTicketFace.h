#pragma once
#include "engine/Prelude.h"
#include "engine/ui/Button.h"

/// How a button or a card looks that takes an advert or tickets:
/// blue with a television, or gold with a ticket and the price.
class AdOrTicketFace {
public:
    /// With `keepsText` only colour and picture change.
    void Show(const Entity& on, bool isForTickets, int price, bool keepsText = false);
    /// The card's own button, where it is one; may be absent.
    static Ref<Button> ButtonOf(const Entity& on);

private:
    bool wasForTickets = false;
    std::string adText;  // what it says while it is for an advert
};
