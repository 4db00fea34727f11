#pragma once
#include "game/Economy/CurrencyManager.h"

/// For what looks different while the player can pay with tickets: tells it of each change of their balance.
///
///     void OnEnabled() override { tickets.Follow({this, &DeliveryMenu::UpdateAdButton}); }
///     void OnDisabled() override { tickets.Leave(); }
class TicketWatch {
public:
    /// Calls at once, too.
    void Follow(Callback<> changed);
    void Leave();

private:
    Callback<CurrencyType> listener;
};
