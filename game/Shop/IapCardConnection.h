#pragma once
#include "game/Shop/IAP.h"
#include "game/Shop/ShopItemCard.h"

/// A product with a card in the shop, called like it: the card sells it, shows its price, and leaves when it is owned.
class IapCardConnection : public IAP {
public:
    void OnCreated() override;

protected:
    Ref<ShopItemCard> ItemCard() const;
    virtual void OnTryBuyItemFromShop(const std::string& placement);
    /// "Look what you have got!"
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
