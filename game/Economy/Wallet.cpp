#include "game/Economy/Wallet.h"

#include "game/Economy/WalletsManager.h"

REGISTER(Wallet)

void Wallet::OnCreated() {
    if (!counter) counter = Get<Counter>();
    if (counter) counter->onClick.Add(this, &Wallet::OpenShop);
}

void Wallet::OnEnabled() {
    if (main) mainWallets[currencyType] = this;
    UpdateValue();
    JoinMain();
}

void Wallet::OnStart() {
    WalletsManager::Instance()->AddWallet(this);
    UpdateValue();
    JoinMain();
}

void Wallet::JoinMain() {
    const Ref<Wallet> first = mainWallets[currencyType];
    if (!main && first) GetEntity().SetPosition(first->GetEntity().Position());
}

bool Wallet::IsAutoUpdateValue() const { return WalletsManager::Instance()->IsAutoupdateActive(currencyType); }

void Wallet::UpdateValue(float value) {
    const Ref<CurrencyManager> currencies = CurrencyManager::Instance();
    if (!currencies->IsInitialized()) return;
    if (value >= 0)
        SetValue(value);
    else if (IsAutoUpdateValue())
        SetValue(currencies->GetCurrencyValue(currencyType));
}

void Wallet::SetValue(float value) {
    if (!counter) return;
    if (applyTextColor) counter->textColor = value > 0 ? normalColor : emptyColor;
    const std::string shown = Format("{0:F0}", value);
    if (counter->text == shown) return;
    counter->text = shown;
    counter->Pulse();
}

void Wallet::OpenShop() {
    if (onClickOpenShop && openShopAt) openShopAt(currencyType);
}
