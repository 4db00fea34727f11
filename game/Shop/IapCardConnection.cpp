/*
 * Ties a product to its card in the shop window: the card shows the price, starts the purchase and
 * is hidden once the product is owned for good. The card is looked up by the product's name at
 * each use, and without a shop window or a card these steps are skipped.
 */
#include "game/Shop/IapCardConnection.h"

#include "game/Shop/IAPService.h"
#include "game/Shop/IapShop.h"
#include "game/Views/UIManager.h"

REGISTER(IapCardConnection, IAP)

Ref<ShopItemCard> IapCardConnection::ItemCard() const {
    const Ref<IapShop> shop = UIManager::Instance()->GetView<IapShop>();
    return shop ? shop->CardOf(EnumName(iapProductName)) : nullptr;
}

void IapCardConnection::OnCreated() {
    if (const Ref<ShopItemCard> card = ItemCard()) card->Place();
    OnSetDefaultPrice.Add(this, &IapCardConnection::PriceUnknown);
    PriceUnknown();
    // Comes last, because for an owned product it calls Keep, which hides the card that was set up
    // above.
    IAP::OnCreated();
}

void IapCardConnection::InternalInit() {
    const Ref<ShopItemCard> card = ItemCard();
    if (!card) return;
    card->OnTryBuy.RemoveAll(this, &IapCardConnection::OnTryBuyItemFromShop);  // the store may connect more than once
    card->OnTryBuy.Add(this, &IapCardConnection::OnTryBuyItemFromShop);
}

void IapCardConnection::OnTryBuyItemFromShop(const std::string&) { Buy(); }

void IapCardConnection::PriceUnknown() {
    if (const Ref<ShopItemCard> card = ItemCard()) card->ShowPrice(IAPService::NO_PRICE);
}

void IapCardConnection::OnPriceLoaded() {
    if (const Ref<ShopItemCard> card = ItemCard()) card->ShowPrice(IAPService::GetProductPrice(iapProductName));
}

void IapCardConnection::Keep() {
    // Buyed sets the flag before it gives the goods, so a fresh purchase hides the card at once,
    // while a consumable never sets it and keeps its card.
    if (const Ref<ShopItemCard> card = IsBought() ? ItemCard() : nullptr) card->Hide();
}

void IapCardConnection::TakeBack() {
    if (const Ref<ShopItemCard> card = ItemCard()) card->Show();
}

/// Takes only the picture from the card, because the card's texts are not translated before the shop was opened.
CardFace IapCardConnection::Face() const {
    CardFace face = IAP::Face();
    if (const Ref<ShopItemCard> card = icon.empty() ? ItemCard() : nullptr) face.picture = card->Face().picture;
    return face;
}
