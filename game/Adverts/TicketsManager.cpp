#include "game/Adverts/TicketsManager.h"

#include "game/Adverts/InterstitialAds.h"

REGISTER(Game::Scripts::Managers::TicketsManager)

namespace Game::Scripts::Managers {

void TicketsManager::TrySpendTicketOrDefault(int price, const std::optional<AnalyticsEventSender>& analyticsEventSender,
                                             Callback<> onSuccess, Callback<> onFailure) {
    if (!IsCurrencyEnough(price)) return onFailure();
    CurrencyManager::Instance()->SubtractCurrencyValue(CurrencyType::Ticket, float(price));
    SendAnalytics(analyticsEventSender);
    InterstitialAds::Instance()->ResetTimers();
    onSuccess();
}

bool TicketsManager::IsCurrencyEnough(int price, CurrencyType currency) const {
    return CurrencyManager::Instance()->IsCurrencyEnough(currency, float(price));
}

void TicketsManager::SendAnalytics(const std::optional<AnalyticsEventSender>& eventSender) const {
    if (eventSender)
        Corvale::Master::Analytics::SendEvent(eventSender->ProviderType, eventSender->EventName,
                                              eventSender->AnalyticsKey);
}

}  // namespace Game::Scripts::Managers
