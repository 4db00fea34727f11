#pragma once
#include "engine/ui/Label.h"
#include "game/Adverts/AdOrTicketFace.h"
#include "game/Economy/TicketWatch.h"
#include "game/Views/Menu.h"

/// A window that gives something for an advert or for tickets. It shows the button "btnGetTicket" while the player has
/// enough tickets, otherwise "btnGetAd". In a window that has only "btnGetAd", this button changes its looks instead.
/// "lblCost", if there is one, says the price in words.
class AdOrTicketMenu : public SoundingMenu {
public:
    void Initialize() override;
    void OnEnabled() override;
    void OnDisabled() override;

    void ActivateForAd();
    void ActivateForTickets();
    METHODS(ActivateForAd, ActivateForTickets)

    // Set in the scene.
    int adTicketsPrice = 1;
    std::string placement;  // name of the advert for analytics, also used for payments with tickets
    FIELDS(adTicketsPrice, placement)
    void Check(ContentCheck& check) const override;

protected:
    /// Called when the player has paid: gives what the window promises.
    virtual void Give() = 0;
    /// Called after an advert was watched.
    virtual void ReportAdvert() {}
    /// Whether there is something to pay for now, with an advert or with tickets.
    virtual bool CanWatch() const { return true; }
    virtual bool CanPay() const { return true; }
    /// Called when no advert is available.
    virtual void NoAdvert() {}
    /// Takes the tickets and calls `Give`, or calls `TooFewTickets`.
    virtual void PayWithTickets();
    virtual void TooFewTickets() {}

    void GivePaid();
    bool HasTickets() const;

private:
    void Tapped();
    void UpdateButtons();
    void AdvertAnswered(bool isWatched);
    void LockForAMoment();
    void SetInteractable(bool on);
    void Unlock() { SetInteractable(true); }

    Ref<Button> btnGetAd, btnGetTicket;
    Ref<Label> lblCost;
    AdOrTicketFace face;
    TicketWatch tickets;
};
