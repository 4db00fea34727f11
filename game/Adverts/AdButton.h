#pragma once
#include "game/Adverts/AdOrTicketFace.h"
#include "game/Economy/TicketWatch.h"
#include "services/master/analytics/Analytics.h"

/// Gives something for an advert or, as soon as the player has enough tickets, for tickets.
/// Stands on a button or card of a window. Its look follows the player's balance: blue with a television, or gold with
/// a ticket and the price.
///
///     const Ref<AdButton> button = AdButton::On(*this, "adButton", "rew_road_hearts");  // in Initialize
///     button->OnClick().Add(this, &RoadMenu::GiveHearts);                               // it is paid
class AdButton : public Component {
public:
    enum class ButtonType { Ad, Ticket };

    /// Adds an AdButton to the part of that name below `window`. Null, with an error, when there is none.
    static Ref<AdButton> On(const Component& window, std::string_view name, const std::string& placement);
    static Ref<AdButton> On(Entity& part, const std::string& placement);

    /// Raised once for each advert watched to its end, and for each payment.
    SceneEvent<>& OnClick() { return _onClick; }
    /// False when it locks after a success, true when it unlocks.
    Event<bool> OnStateChanged;
    /// How the last success was paid.
    ButtonType LastButtonType = ButtonType::Ad;

    bool Interactable() const;
    void SetInteractable(bool on);
    /// As if the shown face were tapped.
    void Clicked();
    void ActivateForAd();
    void ActivateForTickets();
    void UpdateButtonsState();
    void LockRewardButtons();
    void UnLockRewardButtons();
    /// "event>key>value>key>value": the last key may lack its value.
    virtual void SendAnalytics(const std::string& keys);
    METHODS(Clicked)

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

    // Set in the scene or by the window.
    int ticketsPrice = 1;
    bool canUseTickets = true;
    bool keepsText = false;     // the button keeps its own text, such as "+5 hearts", instead of the price
    Ref<Entity> ticketsWallet;  // seen while tickets are asked for; may be absent
    std::string placement = "rew_button";
    std::string adAnalyticsKey = "reward_watch";
    std::string tickestsAnalyticsKey = "ticket_watch";
    Corvale::Master::AnalyticsProviderType analyticsProviders = Corvale::Master::AnalyticsProviderType::AppMetrica;
    bool sendAnalytics = false;  // of payments in tickets; adverts always report
    float delay = 1;             // real seconds in which a second tap cannot pay once more
    FIELDS(ticketsPrice, canUseTickets, keepsText, ticketsWallet, placement, adAnalyticsKey, tickestsAnalyticsKey,
           sendAnalytics, delay, _onClick)
    void Check(ContentCheck& check) const override { check.AtLeast(ticketsPrice, 1, "ticketsPrice"); }

private:
    void AdvertAnswered(bool isRewarded);
    void Locked();

    SceneEvent<> _onClick;
    ButtonType shown = ButtonType::Ad;
    AdOrTicketFace face;
    TicketWatch tickets;
};
