#pragma once
#include "engine/ui/Label.h"
#include "engine/ui/TextField.h"
#include "game/Economy/TicketWatch.h"
#include "game/Views/Menu.h"

/// Lets the player rename a pet: for free, for a ticket or for an advert.
class SetPetNameMenu final : public Menu {
public:
    enum class MenuCallSource { DeliveryMenu, PetsMenu, Tutorial };

    /// `onSet` gets the new name; it may be absent.
    void Show(const std::string& startPetName, const std::string& petID, const std::string& placement,
              MenuCallSource source, Callback<const std::string&> onSet = {});
    /// Raised with the id of a pet that was renamed.
    Event<const std::string&> onNameChanged;

    void Initialize() override;
    void Show(Turn turn) override;
    void OnEnabled() override;
    void OnDisabled() override;

    // Set in the scene.
    int adTicketsPrice = 1;
    bool free = false;
    FIELDS(adTicketsPrice, free)

private:
    bool ValidatePetName();
    void ApplyNameFree();
    void ApplyNameTickets();
    void ApplyNameAd();
    void AdWatched(bool isRewarded);
    void DoApplyName();
    void OnCloseMenu();
    void OpenKeyboard();
    void LockRewardButtons() { SetRewardButtons(false); }
    void UnLockRewardButtons() { SetRewardButtons(true); }
    void SetRewardButtons(bool isInteractable);
    void UpdateAdButton();
    bool IsFree() const { return free || source == MenuCallSource::Tutorial; }
    bool HasTickets() const {
        return CurrencyManager::Instance()->IsCurrencyEnough(CurrencyType::Ticket, float(adTicketsPrice));
    }

    Ref<TextField> petName;
    Ref<Label> caution;
    Ref<Button> btnChange;
    Ref<Button> btnChangeAds, btnChangeTickets, btnOpenKeyboard;  // may be absent
    std::string startPetName, id, placement;
    MenuCallSource source = MenuCallSource::DeliveryMenu;
    Callback<const std::string&> onSet;
    TicketWatch tickets;
};
