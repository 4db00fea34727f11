/*
 * Keeps price labels in step with the product on the same entity by listening to its two price
 * events. IAP::RefreshPrice raises one or the other, and the text itself is fetched from
 * IAPService at that moment. The old price and the discount are filled in only for segmented
 * products.
 */
#include "game/Shop/IAPPriceInitializer.h"

#include <regex>

#include "engine/ui/TranslatedText.h"
#include "game/Adverts/AdOrTicketFace.h"
#include "game/Look/Card.h"
#include "game/Shop/IAP.h"
#include "game/Shop/IAPService.h"

using Corvale::IAP::API;

REGISTER(IAPPriceInitializer)

void IAPPriceInitializer::OnCreated() {
    const Ref<IAP> parent = Get<IAP>();
    if (!parent) return Log::Error(this, "INeedUpdatePrice is not found");
    parent->OnSetDefaultPrice.Add(this, &IAPPriceInitializer::SetDefaultPrice);
    parent->OnSetPrice.Add(this, &IAPPriceInitializer::UpdatePrice);
    // The product may raise its first event much later, so until then the labels show "-" and
    // their buttons are disabled.
    SetDefaultPrice();
}

void IAPPriceInitializer::ShowPrice(const Entity& place, const std::string& price) {
    if (const Ref<Card> card = place.Get<Card>())
        card->Show(CardState::Buy, price);
    else
        ShowText(place, price);
    // Set again with each new price, so a button that was disabled for "-" works once a real price
    // arrives.
    if (const Ref<Button> button = AdOrTicketFace::ButtonOf(place))
        button->interactable = price != IAPService::NO_PRICE;
}

void IAPPriceInitializer::ShowPrices(const std::string& price) const {
    for (const Ref<Entity>& place : priceLabels)
        if (place) ShowPrice(*place, price);
}

void IAPPriceInitializer::SetDefaultPrice() {
    ShowPrices(IAPService::NO_PRICE);
    UpdateDiscount({}, 0);
}

void IAPPriceInitializer::UpdatePrice(Corvale::IAP::ShopProductNames product) {
    ShowPrices(IAPService::GetProductPrice(product));
    if (API::IsSegmented(product)) UpdateDiscount(product, API::GetDiscount(product));
}

/// The price before the discount, written as the store writes the present one: "$3.49", "$5.00".
static std::string OldPrice(Corvale::IAP::ShopProductNames product) {
    // Greedy, so the match runs from the first digit to the last: in "$2.44" it is "2.44", and an
    // original price of 3.49 gives "$3.49".
    static const std::regex number("[0-9](.*[0-9])?");  // with all that groups its digits
    return std::regex_replace(IAPService::GetProductPrice(product), number,
                              Format("{0:F2}", API::GetOriginalPrice(product)));
}

void IAPPriceInitializer::UpdateDiscount(Corvale::IAP::ShopProductNames product, int discount) const {
    for (const PriceWithDiscount& price : pricesWithDiscountLabels) {
        if (price.label) price.label->SetActive(discount > 0);
        if (price.discountBackground) price.discountBackground->SetActive(discount > 0);
        // Without a discount the product is not looked at, which lets SetDefaultPrice pass an
        // empty one.
        if (discount <= 0) continue;
        if (price.label) ShowText(*price.label, OldPrice(product));
        if (price.discountBackground) TranslatedText::Show(*price.discountBackground, "shop/discount", discount);
    }
}
