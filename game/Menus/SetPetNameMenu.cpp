#include "game/Menus/SetPetNameMenu.h"

#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Pets/PetsManager.h"
#include "services/master/ads/Ads.h"
#include "services/master/analytics/Analytics.h"

using Corvale::Master::Analytics;
using Corvale::Master::AnalyticsProviderType;

REGISTER(SetPetNameMenu, Menu)

void SetPetNameMenu::Initialize() {
    petName = Part<TextField>("petName");
    caution = Part<Label>("caution");
    btnChange = Part<Button>("btnChange");
    btnChangeAds = Part<Button>("btnChangeAds");
    btnChangeTickets = Part<Button>("btnChangeTickets");
    if (petName) petName->onChanged.Add(this, &SetPetNameMenu::ValidatePetName);
    OnClick("btnChange", &SetPetNameMenu::ApplyNameFree);
    OnClick("btnChangeAds", &SetPetNameMenu::ApplyNameAd);
    OnClick("btnChangeTickets", &SetPetNameMenu::ApplyNameTickets);
    OnClick("Close", &SetPetNameMenu::OnCloseMenu);
}

void SetPetNameMenu::Show(const std::string& newStartPetName, const std::string& petID, const std::string& newPlacement, MenuCallSource newSource,
                          Callback<const std::string&> newOnSet) {
    startPetName = newStartPetName;
    id = petID;
    placement = newPlacement;
    source = newSource;
    onSet = std::move(newOnSet);
    petName->SetText(startPetName, true);
    Menu::Show();
    ValidatePetName();
    btnChangeAds->GetEntity().SetActive(!IsFree());  // beside the tickets, until their number changes
    uiSoundWindowComponent.WindowOpenSoundPlay();
    petName->Focus();
}

bool SetPetNameMenu::ValidatePetName() {
    caution->text = PetNames::IsAppropriateName(petName->text, startPetName, source == MenuCallSource::Tutorial);
    const bool isAppropriate = caution->text.empty();
    for (const Ref<Button>& button : {btnChange, btnChangeAds, btnChangeTickets}) button->interactable = isAppropriate;
    return isAppropriate;
}

void SetPetNameMenu::ApplyNameFree() {
    if (IsFree() && ValidatePetName()) DoApplyName();
}

void SetPetNameMenu::ApplyNameTickets() {
    if (!ValidatePetName() || !HasTickets()) return;
    CurrencyManager::Instance()->SubtractCurrencyValue(CurrencyType::Ticket, float(adTicketsPrice));
    DoApplyName();
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "ticket_watch", placement);
}

void SetPetNameMenu::ApplyNameAd() {
    if (!free && ValidatePetName()) Corvale::Master::Ads::ShowRewarded({this, &SetPetNameMenu::AdWatched}, placement);
}

void SetPetNameMenu::AdWatched(bool isRewarded) {
    if (!isRewarded) return;
    DoApplyName();
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "reward_watch", "name_change");
}

void SetPetNameMenu::DoApplyName() {
    const std::string name = petName->text;
    PetsManager::Instance()->SetNewName(id, name);
    onNameChanged.Raise(id);
    onSet(name);
    uiSoundWindowComponent.WindowCloseSoundPlay();
    Hide();
    Events<GameEvents>::Invoke(GameEvents::OnPetNameChanged, id);
}

void SetPetNameMenu::OnCloseMenu() {
    Hide();
    uiSoundWindowComponent.WindowCloseSoundPlay();
}

void SetPetNameMenu::OnEnabled() {
    CurrencyManager::Instance()->OnCurrencyValueChange.Add(this, &SetPetNameMenu::OnCurrencyValueChange);
    UpdateAdButton();
}

void SetPetNameMenu::OnDisabled() {
    if (const Ref<CurrencyManager> currencies = CurrencyManager::Instance())
        currencies->OnCurrencyValueChange.RemoveAll(this, &SetPetNameMenu::OnCurrencyValueChange);
}

void SetPetNameMenu::OnCurrencyValueChange(CurrencyType type) {
    if (type == CurrencyType::Ticket) UpdateAdButton();
}

void SetPetNameMenu::UpdateAdButton() {
    btnChange->GetEntity().SetActive(IsFree());
    btnChangeAds->GetEntity().SetActive(!IsFree() && !HasTickets());
    btnChangeTickets->GetEntity().SetActive(!IsFree() && HasTickets());
}
