#pragma once
// A product of the store with its prices.

#include <optional>

#include "engine/Prelude.h"
#include "engine/platform/StoreService.h"
#include "services/iap/ShopProductNames.h"

namespace Corvale::IAP {

enum class ProductType { Consumable, NonConsumable, Subscription };
DESCRIBE_ENUM(ProductType, Consumable, NonConsumable, Subscription)

/// Ids and price of a product in a store.
struct StoreOffer {
    std::string idGooglePlay;  // the id in use; the others are for other stores
    std::string idAmazon, idIOS, idMac, idWindows;
    std::string localizedPriceString = "-";
    double price = 0;  // in the store's currency
    std::string isoCurrencyCode;
    std::string localizedDescription;
    std::string localizedTitle;
};

/// One product of the game. If it has segments, it consists of several products of the store with different prices. One
/// of them is the current one, and its data is copied to this product.
struct StoreProduct : StoreOffer {
    struct Segment : StoreOffer {
        std::string receipt;
        bool active = false;
        const std::string& GetStoreID() const { return idGooglePlay; }
        FIELDS(idGooglePlay, idAmazon, idIOS, idMac, idWindows, price, localizedDescription, localizedTitle)
    };

    std::string productName;  // a member of ShopProductNames
    IAP::ProductType productType = ProductType::Consumable;
    int value = 0;        // how much it gives: tickets, hearts
    std::string receipt;  // of the last order
    bool active = false;  // owned
    std::optional<SubscriptionRecord> subscriptionInfo;
    bool isSegmented = false;
    std::vector<Segment> segments;
    std::vector<int> discounts;  // percent, one per segment
    int CurrentSegment = 0;
    FIELDS(productName, productType, value, idGooglePlay, idAmazon, idIOS, idMac, idWindows, price,
           localizedDescription, localizedTitle, isSegmented, segments, discounts)

    void SetActive(bool owned);
    /// Whether the player owns the product. If it has segments: any of them.
    bool IsActive() const;
    /// Limits the index to existing segments, and saves it.
    void SetSegment(int index);
    void LoadSegment();
    const std::string& GetStoreID() const { return idGooglePlay; }
    StoreKind GetProductType() const { return StoreKind(int(productType)); }
};

/// The package's settings asset.
class IAPData final : public Asset {
public:
    static constexpr const char* AssetName = "IAPData";

    bool debug = false;
    int initializationWaitDelay = 5;  // seconds for each step of the start
    bool reinitUntillSuccess = true;  // connect again after a disconnection, every
    int reinitPeriod = 5;             // seconds
    bool useForGooglePlay = false, useForIos = false, useForMac = false, useForWindows = false;
    // An alternative payment gateway, which this build does not use. Its keys belong to a deployment and
    // never into the game's files.
    bool useForYookassa = false, useYookassaForSubscription = false;
    std::string yookassaReturnUrl, yookassaMerchantId, yookassaKey, yookassaTestMerchantId, yookassaTestKey;
    bool autoRestoreYokassaPendingPayments = true;
    std::vector<StoreProduct> shopProducts;
    FIELDS(debug, initializationWaitDelay, reinitUntillSuccess, reinitPeriod, useForGooglePlay, useForIos, useForMac,
           useForWindows, useForYookassa, useYookassaForSubscription, yookassaReturnUrl, yookassaMerchantId,
           yookassaKey, yookassaTestMerchantId, yookassaTestKey, autoRestoreYokassaPendingPayments, shopProducts)
    void Check(ContentCheck& check) const override;
    /// Throws when the product is not listed.
    StoreProduct& Find(ShopProductNames name);
};

}  // namespace Corvale::IAP
