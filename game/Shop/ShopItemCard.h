#pragma once
#include "game/Look/Card.h"
#include "game/Shop/IHaveButtonBuy.h"
#include "game/Shop/PurchaseCards.h"

class IapShop;

/// Shows or hides the card of a product in the shop. A product that the player owns for good disappears.
class ShopItemCard final : public Component, public IHaveButtonBuy {
public:
    void Show();
    void Hide();
    /// To be called by the product when it is there. Before that the card is hidden, because it could sell nothing.
    void Place();
    bool IsShown() const { return state && isPlaced; }
    /// Names the card after what it gives, such as "30 hearts". The term has the text for the number.
    void ShowAmount(const std::string& term, int amount);
    /// Writes the price on the card's button.
    void ShowPrice(const std::string& price);
    /// The card's picture and name.
    CardFace Face() const;
    void TryBuy() { OnTryBuy(placement); }

    std::string placement;
    Ref<IapShop> Shop;
    bool state = true;  // true while the player does not own it
    bool isPlaced = true;

private:
    void SetState(bool isShown);
};
