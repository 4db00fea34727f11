#pragma once
#include "engine/Prelude.h"
#include "services/iap/ShopProductNames.h"

class IAP;

/// The old, higher price and the star with the discount. Both are shown only while there is a discount.
struct PriceWithDiscount {
    Ref<Entity> label;               // the old price
    Ref<Entity> discountBackground;  // "30%\nOFF"
    FIELDS(label, discountBackground)
};

/// Writes a product's price on all labels and buttons that show it. It is on the same entity as the product.
class IAPPriceInitializer final : public Component {
public:
    /// Writes the price on a label, a button or a card. A button without a price is disabled.
    static void ShowPrice(const Entity& place, const std::string& price);

    void OnCreated() override;

    // Set in the scene: labels, buttons or cards.
    std::vector<Ref<Entity>> priceLabels;
    std::vector<PriceWithDiscount> pricesWithDiscountLabels;
    FIELDS(priceLabels, pricesWithDiscountLabels)

private:
    void SetDefaultPrice();
    void UpdatePrice(Corvale::IAP::ShopProductNames product);
    void ShowPrices(const std::string& price) const;
    void UpdateDiscount(Corvale::IAP::ShopProductNames product, int discount) const;
};
