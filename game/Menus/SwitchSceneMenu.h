#pragma once
#include "game/Economy/CurrencyManager.h"
#include "game/Views/Menu.h"

/// Asks for the entry price before the player leaves for another scene.
class SwitchSceneMenu final : public Menu {
public:
    /// The player can pay and wants to go. The price is taken right after.
    Event<> onAccept;

    void Initialize() override;
    void Show() override;

    // Set in the scene.
    int enterPrice = 0;
    CurrencyType enterCurrency = CurrencyType::Coin;
    std::string pricePrefix;
    std::string norEnoughAnalKey;  // reported when the player cannot pay
    Ref<AudioClip> paySFX;
    FIELDS(enterPrice, enterCurrency, pricePrefix, norEnoughAnalKey, paySFX)

private:
    void Accept();
    void Deny();
    static void SendAnalytics(const std::string& entry);
};
