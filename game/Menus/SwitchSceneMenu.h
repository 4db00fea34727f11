#pragma once
#include "game/Economy/CurrencyManager.h"
#include "game/Tables/TableValues.h"
#include "game/Views/Menu.h"

/// Asks for the entry fee before the player goes to another scene.
class SwitchSceneMenu final : public Menu {
public:
    /// Raised when the player has accepted and can pay. The price is taken right after it.
    Event<> onAccept;

    void Initialize() override;
    void Show(Turn turn) override;

    // Set in the scene.
    Ref<StringIntData> enterPrice;  // null: the entry is free
    CurrencyType enterCurrency = CurrencyType::Coin;
    std::string pricePrefix;
    std::string norEnoughAnalKey;  // name for analytics when the player cannot pay
    Ref<AudioClip> paySFX;
    FIELDS(enterPrice, enterCurrency, pricePrefix, norEnoughAnalKey, paySFX)

private:
    bool isPaid = false;  // so that a second tap while the window closes does not pay again
    int Price() const { return enterPrice ? enterPrice->val : 0; }
    void Accept();
    void Deny();
};
