#include "game/Park/Competitions/StartRaceMenu.h"

#include <algorithm>

#include "engine/platform/Translations.h"
#include "engine/ui/TranslatedText.h"
#include "game/Common/StringConstants.h"
#include "game/Economy/Wallet.h"
#include "game/Offers/ShortageMenus.h"
#include "game/Views/UIManager.h"

REGISTER(StartRaceMenu, Menu)

static int Flags() { return int(CurrencyManager::Instance()->GetCurrencyValue(CurrencyType::Flags)); }

void StartRaceMenu::Check(ContentCheck& check) const {
    check.Needs(flagsCost, "flagsCost");
    check.Needs(coinsCost, "coinsCost");
    check.Needs(maxFlags, "maxFlags");
    check.Needs(flagsAdRew, "flagsAdRew");
}

void StartRaceMenu::Initialize() {
    OnClick("Close", &StartRaceMenu::GoBack);
    OnClick("startWFlags", &StartRaceMenu::StartRaceWFlags);
    OnClick("startWCoins", &StartRaceMenu::StartRaceWCoins);
    adButton = AdButton::On(*this, "adButton", "rew_race_flags");
    adButton->keepsText = true;
    adButton->OnClick().Add(this, &StartRaceMenu::AdWatched);
    Part<Button>("startWFlags")->text = "-" + std::to_string(flagsCost->val);
    Part<Button>("startWCoins")->text = "-" + std::to_string(coinsCost->val);
}

void StartRaceMenu::Set(const std::string& titleKey, const std::string& descrKey, const std::string& icon) {
    ShowText(Part<Label>("lblTitle")->GetEntity(), Translations::Get(titleKey, titleKey));
    ShowText(Part<Label>("lblDescription")->GetEntity(), Translations::Get(descrKey, descrKey));
    Part<Image>("imgIcon")->picture = icon;
}

void StartRaceMenu::Show(Turn turn) {
    SoundingMenu::Show(turn);
    ApplyState();
}

void StartRaceMenu::ApplyState() {
    const int flags = Flags();
    if (const Ref<Label> lblFlagsCount = Part<Label>("lblFlagsCount")) {
        ShowText(lblFlagsCount->GetEntity(), Replace(Translations::Get("Park/flags", "Flags: %%"),
                                                     StringConstants::SYMBOL_VALUE, std::to_string(flags)));
        lblFlagsCount->color = flags > 0 ? enaughColor : emptyColor;
    }
    Part<Button>("startWFlags")->GetEntity().SetActive(flags > 0);
    Part<Button>("startWCoins")->GetEntity().SetActive(flags <= 0);
    adButton->GetEntity().SetActive(flags <= 0);
    Part<Wallet>("wallet")->GetEntity().SetActive(flags <= 0);
    ShowText(adButton->GetEntity(), Translations::ForCount("Park/more_flags", flagsAdRew->val));
}

// When the competition starts, it removes its callbacks from this window by itself. If the player closes the window,
// `onGoBackPressed` does that.

void StartRaceMenu::DoStartRace() {
    OnStartRace();
    GoBack();
}

void StartRaceMenu::StartRaceWFlags() {
    const Ref<CurrencyManager> currencies = CurrencyManager::Instance();
    if (!currencies->IsCurrencyEnough(CurrencyType::Flags, float(flagsCost->val))) return;
    currencies->SubtractCurrencyValue(CurrencyType::Flags, float(flagsCost->val));
    DoStartRace();
}

void StartRaceMenu::StartRaceWCoins() {
    const Ref<CurrencyManager> currencies = CurrencyManager::Instance();
    if (!currencies->IsCurrencyEnough(CurrencyType::Coin, float(coinsCost->val))) {
        UIManager::Instance()->Show<NotEnoughZudorirodurMenu>();
        return;
    }
    currencies->SubtractCurrencyValue(CurrencyType::Coin, float(coinsCost->val));
    DoStartRace();
}

void StartRaceMenu::AdWatched() {
    const int missing = maxFlags->val - Flags();
    if (missing <= 0) return;
    CurrencyManager::Instance()->AddCurrencyValue(CurrencyType::Flags, float(std::min(missing, flagsAdRew->val)));
    ApplyState();
}
