#include "game/Menus/SwitchSceneMenu.h"

#include "engine/ui/Label.h"
#include "game/Common/Utils.h"
#include "game/Economy/Wallet.h"

REGISTER(SwitchSceneMenu, Menu)

void SwitchSceneMenu::Initialize() {
    OnClick("btnAccept", &SwitchSceneMenu::Accept);
    OnClick("btnDeny", &SwitchSceneMenu::Deny);
    OnClick("Close", &SwitchSceneMenu::Deny);
}

void SwitchSceneMenu::Show(Turn turn) {
    Menu::Show(turn);
    isPaid = false;
    if (const Ref<Label> lblPrice = Part<Label>("lblPrice")) {
        lblPrice->text = pricePrefix + std::to_string(Price());
        lblPrice->GetEntity().SetActive(Price() > 0);
    }
    uiSoundWindowComponent.WindowOpenSoundPlay();
}

void SwitchSceneMenu::Accept() {
    if (isPaid) return;
    const Ref<CurrencyManager> currencies = CurrencyManager::Instance();
    if (!currencies->IsCurrencyEnough(enterCurrency, float(Price()))) {
        if (Wallet::openShopAt) Wallet::openShopAt(enterCurrency);
        return Utils::SendAnalytics(norEnoughAnalKey);
    }
    isPaid = true;
    onAccept.Raise();
    currencies->SubtractCurrencyValue(enterCurrency, float(Price()));
    if (paySFX) SoundManager::Instance()->PlaySound(paySFX);
    GoBack();
}

void SwitchSceneMenu::Deny() {
    uiSoundWindowComponent.WindowCloseSoundPlay();
    GoBack();
}
