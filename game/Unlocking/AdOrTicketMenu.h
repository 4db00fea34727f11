#pragma once
#include "engine/ui/Label.h"
#include "game/Adverts/AdOrTicketFace.h"
#include "game/Economy/TicketWatch.h"
#include "game/Views/Menu.h"

/// A window that gives something for an advert or for tickets. Its parts "btnGetAd" and "btnGetTicket" take turns: as
/// soon as the player has enough tickets, these are asked for. A window with "btnGetAd" alone changes that one's face.
/// "lblCost", if there is one, says the same in words.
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
    std::string placement;  // of the advert; payments in tickets are reported with it, too
    FIELDS(adTicketsPrice, placement)
    void Check(ContentCheck& check) const override;

protected:
    /// It is paid: the player gets what the window promises.
    virtual void Give() = 0;
    /// After an advert was watched.
    virtual void ReportAdvert() {}
    /// Whether there is anything to pay for just now, and a way to do it.
    virtual bool CanWatch() const { return true; }
    virtual bool CanPay() const { return true; }
    /// There is no advert to show.
    virtual void NoAdvert() {}
    /// Takes the tickets and gives; or tells that there are too few.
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
