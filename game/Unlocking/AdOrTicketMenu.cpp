#include "game/Unlocking/AdOrTicketMenu.h"

#include "engine/platform/Translations.h"
#include "game/Adverts/RewardAds.h"
#include "game/Adverts/TicketsManager.h"
#include "game/Economy/ScheduleManager.h"
#include "game/Saving/SaveHolder.h"

REGISTER(AdOrTicketMenu, Menu)

// Real seconds in which the buttons are locked, so that a double tap does not pay twice.
static constexpr float LOCK_SECONDS = 1;

void AdOrTicketMenu::Initialize() {
    btnGetAd = Part<Button>("btnGetAd");
    if (btnGetAd) btnGetAd->onClick.Add(this, &AdOrTicketMenu::Tapped);
    if (const Ref<Entity> second = GetEntity().FindDeep("btnGetTicket")) btnGetTicket = second->Get<Button>();
    if (btnGetTicket) btnGetTicket->onClick.Add(this, &AdOrTicketMenu::ActivateForTickets);
    if (const Ref<Entity> words = GetEntity().FindDeep("lblCost")) lblCost = words->Get<Label>();
    OnClick("Close", &AdOrTicketMenu::GoBack);
}

void AdOrTicketMenu::OnEnabled() { tickets.Follow({this, &AdOrTicketMenu::UpdateButtons}); }

void AdOrTicketMenu::OnDisabled() { tickets.Leave(); }

bool AdOrTicketMenu::HasTickets() const { return TicketsManager::Instance()->IsCurrencyEnough(adTicketsPrice); }

void AdOrTicketMenu::UpdateButtons() {
    if (lblCost) lblCost->text = Translations::Get(HasTickets() ? "UI/costs_ticket" : "UI/costs_advert");
    if (!btnGetAd) return;
    if (!btnGetTicket) return face.Show(btnGetAd->GetEntity(), HasTickets(), adTicketsPrice);
    btnGetTicket->text = std::to_string(adTicketsPrice);
    btnGetTicket->GetEntity().SetActive(HasTickets());
    btnGetAd->GetEntity().SetActive(!HasTickets());
}

void AdOrTicketMenu::Tapped() { btnGetTicket || !HasTickets() ? ActivateForAd() : ActivateForTickets(); }

void AdOrTicketMenu::ActivateForAd() {
    uiSoundWindowComponent.ButtonTapSoundPlay();
    if (CanWatch()) RewardAds::ShowRewardedWithWindow({this, &AdOrTicketMenu::AdvertAnswered}, placement);
}

void AdOrTicketMenu::AdvertAnswered(bool isWatched) {
    if (!isWatched) return NoAdvert();
    GivePaid();
    ReportAdvert();
}

void AdOrTicketMenu::ActivateForTickets() {
    uiSoundWindowComponent.ButtonTapSoundPlay();
    if (CanPay()) PayWithTickets();
}

void AdOrTicketMenu::PayWithTickets() {
    const AnalyticsEventSender report{"ticket_watch", Corvale::Master::AnalyticsProviderType::AppMetrica, placement};
    TicketsManager::Instance()->TrySpendTicketOrDefault(adTicketsPrice, report, {this, &AdOrTicketMenu::GivePaid},
                                                        Callback<>(this, [this] { TooFewTickets(); }));
}

/// Gives what was paid for and saves at once, in case the game is closed.
void AdOrTicketMenu::GivePaid() {
    Give();
    SaveHolder::SaveService()->Save(true);
    LockForAMoment();
}

void AdOrTicketMenu::LockForAMoment() {
    SetInteractable(false);
    Lumenfold::Schedule::ScheduleManager::Instance()->Schedule(this, LOCK_SECONDS, {this, &AdOrTicketMenu::Unlock},
                                                               true);
}

void AdOrTicketMenu::SetInteractable(bool on) {
    if (btnGetAd) btnGetAd->interactable = on;
    if (btnGetTicket) btnGetTicket->interactable = on;
}

void AdOrTicketMenu::Check(ContentCheck& check) const { check.AtLeast(adTicketsPrice, 1, "adTicketsPrice"); }
