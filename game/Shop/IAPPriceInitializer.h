#pragma once
#include "engine/Prelude.h"
#include "services/iap/ShopProductNames.h"

class IAP;

/// A price that was higher, and the star that says by how much. Both are seen only while there is a discount.
struct PriceWithDiscount {
    Ref<Entity> label;               // the old price
    Ref<Entity> discountBackground;  // "30%\nOFF"
    FIELDS(label, discountBackground)
};

/// Keeps what shows a product's price up to date, wherever it stands. Beside the product.
class IAPPriceInitializer final : public Component {
public:
    /// On a label, a button or a card. What has no price yet cannot be bought.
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
