#include "game/Economy/WalletsManager.h"

#include <algorithm>

REGISTER(WalletsManager)

Routine WalletsManager::InitializeAsync() {
    InitializeInstance();
    CurrencyManager::Instance()->OnCurrencyValueChange.Add(this, &WalletsManager::Refresh);
    // These counters were added before the balances were loaded.
    for (const auto& [type, data] : walletsOf) Refresh(type);
    isInitialized = true;
    co_return;
}

void WalletsManager::AddWallet(Ref<Wallet> wallet) {
    WalletsData& data = walletsOf[wallet->currencyType];
    std::erase(data.wallets, nullptr);
    AddOnce(data.wallets, wallet);
    const Ref<CurrencyManager> currencies = CurrencyManager::Instance();
    if (!currencies->IsInitialized()) return;
    const float balance = currencies->GetCurrencyValue(wallet->currencyType);
    // While updates are off, a new counter must show the old number that the others still show.
    wallet->UpdateValue(
        data.isAutoUpdate ? balance : std::max(balance - currencies->GetLastTransaction(wallet->currencyType), 0.0f));
}

void WalletsManager::SetWalletsAutoupdateStatus(CurrencyType type, bool status) {
    const auto found = walletsOf.find(type);
    if (found == walletsOf.end()) return;
    found->second.isAutoUpdate = status;
    if (status) Refresh(type);
}

bool WalletsManager::IsAutoupdateActive(CurrencyType type) const {
    const auto found = walletsOf.find(type);
    return found == walletsOf.end() || found->second.isAutoUpdate;
}

void WalletsManager::Refresh(CurrencyType type) {
    const auto found = walletsOf.find(type);
    if (found == walletsOf.end() || !found->second.isAutoUpdate) return;
    std::erase(found->second.wallets, nullptr);
    for (const Ref<Wallet>& wallet : found->second.wallets)
        wallet->UpdateValue(CurrencyManager::Instance()->GetCurrencyValue(type));
}
