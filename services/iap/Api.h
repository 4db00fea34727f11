#pragma once
// The only interface to the store: products, prices, buying. Results are passed to callbacks.

#include <functional>

#include "services/iap/ShopProductNames.h"
#include "services/iap/StoreProduct.h"

namespace Corvale::IAP {

enum class IAPOperationStatus { Success, Fail };

/// What the store says about a subscription.
enum class StoreAnswer { True, False, Unsupported };

using InitCallback = Callback<IAPOperationStatus, const std::string& /*message*/>;
using InitProductsCallback =
    Callback<IAPOperationStatus, const std::string&, std::vector<StoreProduct>* /*none on failure*/>;
using PurchaseCallback = Callback<IAPOperationStatus, const std::string&, StoreProduct* /*none on failure*/>;

/// Implemented by the game, to receive orders that are paid when no purchase is running: just before the game was
/// killed, or later in a shop.
class IPurchaseDelivery {
public:
    virtual ~IPurchaseDelivery() = default;
    /// Gives the player what was paid for, or remembers it until that is possible.
    virtual void DeliverClaim(StoreProduct& product) = 0;
    /// Saves everything that was given, with a single commit of the preferences. The note that this order was delivered
    /// is part of it, so that nothing is given twice.
    virtual void SaveDelivered() = 0;
};

struct API {
    // ---- notices; adding one twice calls it twice ----
    /// Called when products and prices are known.
    static void AddOnProductsReadyCallback(Callback<> callback);
    static void RemoveOnProductsReadyCallback(Callback<> callback);
    /// Called when it is known what the player owns, and again after each later request to the store.
    static void AddOnPurchasesReadyCallback(Callback<> callback);
    static void RemoveOnPurchasesReadyCallback(Callback<> callback);
    /// Called once, when both are known.
    static void AddOnIapReadyCallback(Callback<> callback);
    static void RemoveOnIapReadyCallback(Callback<> callback);
    /// Called when the store reports that a product is owned now, or not any more.
    static void AddOnEntitlementsUpdatedCallback(Callback<StoreProduct&> callback);
    static void RemoveOnEntitlementsUpdatedCallback(Callback<StoreProduct&> callback);

    static void SetDelivery(IPurchaseDelivery* delivery);

    // ---- start ----
    static void Initialize();
    static void Initialize(InitCallback complete);
    static void Initialize(InitProductsCallback complete);
    /// Whether the store is connected. The products may not be known yet.
    static bool IsInitialized();

    // ---- buying ----
    /// Calls `complete` once: with (Success, text, product) or (Fail, text, null).
    static void BuyProduct(ShopProductNames product, PurchaseCallback complete);
    /// Calls `complete` for every order that is restored.
    static void RestorePurchases(PurchaseCallback complete);
    static void RestorePurchases(PurchaseCallback complete, Callback<> restoreDone);

    // ---- products; before the connection these log an error and answer neutrally ----
    static ProductType GetProductType(ShopProductNames product);
    static std::string GetStoreID(ShopProductNames product);  // id of the product at its present price
    static std::string GetReceipt(ShopProductNames product);
    static int GetValue(ShopProductNames product);
    static std::string GetLocalizedPriceString(ShopProductNames product);  // "-" until it is known
    static double GetPrice(ShopProductNames product);
    static std::string GetIsoCurrencyCode(ShopProductNames product);
    static std::string GetLocalizedDescription(ShopProductNames product);
    static std::string GetLocalizedTitle(ShopProductNames product);
    static bool IsActive(ShopProductNames product);  // owned

    // ---- subscriptions; without a record: False, zero, none ----
    static const SubscriptionRecord* GetSubscriptionInfo(ShopProductNames product);
    static StoreAnswer IsSubscribed(ShopProductNames product);
    static StoreAnswer IsExpired(ShopProductNames product);
    static StoreAnswer IsCancelled(ShopProductNames product);
    static StoreAnswer IsAutoRenewing(ShopProductNames product);
    static StoreAnswer IsFreeTrial(ShopProductNames product);
    static StoreAnswer IsIntroductoryPricePeriod(ShopProductNames product);
    static DateTime GetPurchaseDate(ShopProductNames product);
    static DateTime GetExpireDate(ShopProductNames product);
    static DateTime GetCancelDate(ShopProductNames product);
    static TimeSpan GetRemainingTime(ShopProductNames product);
    static TimeSpan GetSubscriptionPeriod(ShopProductNames product);
    static TimeSpan GetFreeTrialPeriod(ShopProductNames product);
    static TimeSpan GetIntroductoryPricePeriod(ShopProductNames product);
    static std::string GetIntroductoryPrice(ShopProductNames product);
    static int64_t GetIntroductoryPricePeriodCycles(ShopProductNames product);

    /// Converts the name or number of an enumeration value. Returns the first product for any other text.
    static ShopProductNames ConvertNameToShopProduct(const std::string& name);

    // ---- price segments ----
    static bool IsSegmented(ShopProductNames product);
    static int GetSegmentsCount(ShopProductNames product);
    static int GetCurrentSegmentIndex(ShopProductNames product);
    static void SetSegment(ShopProductNames product, int index);
    static void SetNextSegment(ShopProductNames product);  // the last one stays the last
    static int GetDiscount(ShopProductNames product);      // percent
    static int GetSegmentDiscount(ShopProductNames product, int index);
    static double GetOriginalPrice(ShopProductNames product);
    static double GetSegmentOriginalPrice(ShopProductNames product, int index);
    static const StoreProduct::Segment* GetProductSegment(ShopProductNames product, int index);

    // ---- the alternative payment gateway, which this build does not have ----
    static void SetYookassaEnabled(bool) {}
    static void SetForceYookassa(bool) {}
    static bool IsYookassaSupported() { return false; }
    static bool IsYookassaHasPendingPayments() { return false; }
    static void RestoreYookassaPendingPayments(Callback<> onRestored);
};

/// Computes the price before a discount, rounded as shops do.
double OriginalPrice(double price, int discountPercent, const std::string& isoCurrencyCode);

}  // namespace Corvale::IAP
