#pragma once
#include "game/Economy/CurrencyManager.h"

/// Calls a function whenever the number of the player's tickets changes. For buttons that look different when the
/// player can pay with tickets.
///
///     void OnEnabled() override { tickets.Follow({this, &DeliveryMenu::UpdateAdButton}); }
///     void OnDisabled() override { tickets.Leave(); }
class TicketWatch {
public:
    /// Also calls `changed` at once.
    void Follow(Callback<> changed);
    void Leave();

private:
    Callback<CurrencyType> listener;
};
