#pragma once
// One counter on the screen that shows a balance.

#include "game/Economy/CurrencyManager.h"
#include "game/Look/Counter.h"

class Wallet final : public Component {
public:
    /// A negative value stands for the balance, which is not shown while the currency is frozen.
    void UpdateValue(float value = -1);
    void SetValue(float value);
    bool IsAutoUpdateValue() const;
    /// The tap: more of this currency is to be had in the shop.
    void OpenShop();
    METHODS(OpenShop)

    void OnCreated() override;
    void OnEnabled() override;
    void OnStart() override;

    // Set in the scene.
    CurrencyType currencyType = CurrencyType::None;
    Ref<Counter> counter;  // found on the entity when absent
    bool onClickOpenShop = true;
    bool applyTextColor = false;  // shows by the number's colour whether there is any
    Color normalColor, emptyColor{1, 0.76f, 0.76f, 1};
    bool main = false;  // the others of its kind stand where this one does
    FIELDS(currencyType, counter, onClickOpenShop, applyTextColor, normalColor, emptyColor, main)

    /// Opens the shop at a currency; empty until there is a shop.
    static inline std::function<void(CurrencyType)> openShopAt;

private:
    void JoinMain();
    static inline std::map<CurrencyType, Ref<Wallet>> mainWallets;
};
