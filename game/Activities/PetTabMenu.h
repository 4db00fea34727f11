#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/Economy/TicketWatch.h"
#include "game/Hud/Motions/ShineEffect.h"
#include "game/Look/Panel.h"
#include "game/Views/Menu.h"

class PetTab;

/// What the pet at the tablet has earned: to be collected once, or three times for an advert or a ticket.
/// It also greets a player who comes back.
class PetTabMenu final : public SoundingMenu {
public:
    /// Lets the window greet a player who comes back, the next time it opens.
    void ShowOffline() { showOffline = true; }

    void Initialize() override;
    void Show(Turn turn) override;
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

    int adTicketsPrice = 1;
    FIELDS(adTicketsPrice)

private:
    void Close();
    void Claim();
    void ClaimX3ForWatchAd();
    void AdWatched(bool isEarned);
    void ClaimX3ForTicket();
    void DoClaim(int score);
    void UpdateAdButton();
    void SetClaimText();
    std::string Placement() const { return showOffline ? "rew_x3heart_tablet_start" : "rew_x3hearts_tablet_window"; }
    Ref<PetTab> Tab() const;

    Ref<Label> header, descr, lblTime, offlineReward;
    Ref<SlidingArrows> arrows;
    Ref<Image> picture;
    Ref<Panel> progressBar;
    Ref<Button> btnClaim, btnGetAd, btnGetTicket;
    bool showOffline = false;
    int prevReward = -1;
    int adScore = 0;  // promised when the advert began
    std::string adPlacement;
    TicketWatch tickets;
};

/// Only shows a reward. No scene has one: `PetTabMenu` greets, too.
class PetTabOfflineMenu final : public Menu {
public:
    Ref<Label> lblReward;
    FIELDS(lblReward)
};
