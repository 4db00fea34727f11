#pragma once
#include "game/Look/Card.h"
#include "game/Shop/IHaveButtonBuy.h"
#include "game/Shop/PurchaseCards.h"

class IapShop;

/// A product's place in the shop, beside its card. Whatever is owned for good leaves the shop.
class ShopItemCard final : public Component, public IHaveButtonBuy {
public:
    void Show();
    void Hide();
    /// A card that sells comes with its product.
    void Place();
    bool IsShown() const { return state && isPlaced; }
    /// On its button.
    void ShowPrice(const std::string& price);
    /// Its picture and name.
    CardFace Face() const;
    void TryBuy() { OnTryBuy(placement); }

    std::string placement;
    Ref<IapShop> Shop;
    bool state = true;  // not owned yet
    bool isPlaced = true;

private:
    void SetState(bool isShown);
};
