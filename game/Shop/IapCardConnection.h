#pragma once
#include "game/Shop/IAP.h"
#include "game/Shop/ShopItemCard.h"

/// A product with a card of the same name in the shop. The card sells it, shows its price, and disappears when the
/// player owns it.
class IapCardConnection : public IAP {
public:
    void OnCreated() override;

protected:
    Ref<ShopItemCard> ItemCard() const;
    virtual void OnTryBuyItemFromShop(const std::string& placement);
    /// Shows the player what was bought.
    void ShowCard() const { PurchaseCards::Instance()->ShowImagePurchase(Face()); }

    // Subclasses that override these call them here, too.
    void InternalInit() override;
    void OnPriceLoaded() override;
    void Keep() override;
    void TakeBack() override;
    CardFace Face() const override;

private:
    void PriceUnknown();
};
