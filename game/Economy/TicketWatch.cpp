#include "game/Economy/TicketWatch.h"

void TicketWatch::Follow(Callback<> changed) {
    Leave();
    listener = Callback<CurrencyType>(changed.Owner(), [changed](CurrencyType type) {
        if (type == CurrencyType::Ticket) changed();
    });
    CurrencyManager::Instance()->OnCurrencyValueChange.Add(listener);
    changed();
}

void TicketWatch::Leave() {
    if (const Ref<CurrencyManager> currencies = CurrencyManager::Present())
        currencies->OnCurrencyValueChange.Remove(listener);
    listener = {};
}
