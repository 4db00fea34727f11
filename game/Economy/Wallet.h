#pragma once
// One counter on the screen that shows a balance.

#include "game/Economy/CurrencyManager.h"
#include "game/Look/Counter.h"

class Wallet final : public Component {
public:
    /// Shows a value. A negative one means the balance, which is not shown while `WalletsManager` has stopped the
    /// updates.
    void UpdateValue(float value = -1);
    void SetValue(float value);
    bool IsAutoUpdateValue() const;
    /// Called when the player taps the counter: opens the shop, where more of this currency can be bought.
    void OpenShop();
    METHODS(OpenShop)

    void OnCreated() override;
    void OnEnabled() override;
    void OnStart() override;

    // Set in the scene.
    CurrencyType currencyType = CurrencyType::None;
    Ref<Counter> counter;  // when empty: the one on the same entity
    bool onClickOpenShop = true;
    bool applyTextColor = false;  // uses `emptyColor` for the number when the balance is 0
    Color normalColor, emptyColor{1, 0.76f, 0.76f, 1};
    bool main = false;  // the other counters of this currency are placed where this one is
    FIELDS(currencyType, counter, onClickOpenShop, applyTextColor, normalColor, emptyColor, main)

    /// Opens the shop at a currency. The shop sets it; empty before.
    static inline std::function<void(CurrencyType)> openShopAt;

private:
    void JoinMain();
    static inline std::map<CurrencyType, Ref<Wallet>> mainWallets;
};
