#pragma once
#include "game/Economy/CurrencyManager.h"
#include "game/Tables/TableValues.h"
#include "game/Views/Menu.h"

/// Asks for the entry price before the player leaves for another scene.
class SwitchSceneMenu final : public Menu {
public:
    /// The player can pay and wants to go. The price is taken right after.
    Event<> onAccept;

    void Initialize() override;
    void Show(Turn turn) override;

    // Set in the scene.
    Ref<StringIntData> enterPrice;  // none: the way is free
    CurrencyType enterCurrency = CurrencyType::Coin;
    std::string pricePrefix;
    std::string norEnoughAnalKey;  // reported when the player cannot pay
    Ref<AudioClip> paySFX;
    FIELDS(enterPrice, enterCurrency, pricePrefix, norEnoughAnalKey, paySFX)

private:
    bool isPaid = false;  // a second tap while the window closes costs nothing
    int Price() const { return enterPrice ? enterPrice->val : 0; }
    void Accept();
    void Deny();
};
