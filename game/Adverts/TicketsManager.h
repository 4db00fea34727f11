#pragma once
#include "game/Common/AbstractSingleton.h"
#include "game/Economy/CurrencyManager.h"
#include "services/master/analytics/Analytics.h"

namespace Game::Scripts::Managers {

/// What is reported about a payment: an event with one text value.
struct AnalyticsEventSender {
    std::string EventName;
    Corvale::Master::AnalyticsProviderType ProviderType{};
    std::string AnalyticsKey;
};

/// Takes tickets instead of an advert. After a payment the next advert comes as late as after a watched one.
class TicketsManager final : public AbstractSingleton<TicketsManager> {
public:
    /// Pays and calls `onSuccess`; without enough tickets nothing changes, and `onFailure` is called.
    void TrySpendTicketOrDefault(int price, const std::optional<AnalyticsEventSender>& analyticsEventSender,
                                 Callback<> onSuccess, Callback<> onFailure = {});
    bool IsCurrencyEnough(int price, CurrencyType currency = CurrencyType::Ticket) const;
    void SendAnalytics(const std::optional<AnalyticsEventSender>& eventSender) const;
};

}  // namespace Game::Scripts::Managers

using Game::Scripts::Managers::AnalyticsEventSender;
using Game::Scripts::Managers::TicketsManager;
