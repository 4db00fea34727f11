#pragma once
// The one way to the shop: products, prices, buying. Results come through callbacks.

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

/// The game's purchase layer. An order may be paid while nobody waits for it: at the last moment of a
/// run that was killed, or later at a counter.
class IPurchaseDelivery {
public:
    virtual ~IPurchaseDelivery() = default;
    /// Gives the player what was paid for, or keeps the claim until that can be done.
    virtual void DeliverClaim(StoreProduct& product) = 0;
    /// Saves all that was given, in one commit of the preferences: the mark that this order is
    /// delivered goes with it, so that nothing is given twice.
    virtual void SaveDelivered() = 0;
};

struct API {
    // ---- notices; adding one twice calls it twice ----
    /// Products and prices are known.
    static void AddOnProductsReadyCallback(Callback<> callback);
    static void RemoveOnProductsReadyCallback(Callback<> callback);
    /// What the player owns has settled; again after every later fetch.
    static void AddOnPurchasesReadyCallback(Callback<> callback);
    static void RemoveOnPurchasesReadyCallback(Callback<> callback);
    /// Both, once.
    static void AddOnIapReadyCallback(Callback<> callback);
    static void RemoveOnIapReadyCallback(Callback<> callback);
    /// The store has changed whether a product is owned.
    static void AddOnEntitlementsUpdatedCallback(Callback<StoreProduct&> callback);
    static void RemoveOnEntitlementsUpdatedCallback(Callback<StoreProduct&> callback);

    static void SetDelivery(IPurchaseDelivery* delivery);

    // ---- start ----
    static void Initialize();
    static void Initialize(InitCallback complete);
    static void Initialize(InitProductsCallback complete);
    /// Connected to the store; products may still be on their way.
    static bool IsInitialized();

    // ---- buying ----
    /// Answers once: (Success, text, product) or (Fail, text, none).
    static void BuyProduct(ShopProductNames product, PurchaseCallback complete);
    /// Answers for every order that is restored.
    static void RestorePurchases(PurchaseCallback complete);
    static void RestorePurchases(PurchaseCallback complete, Callback<> restoreDone);

    // ---- products; before the connection these log an error and answer neutrally ----
    static ProductType GetProductType(ShopProductNames product);
    static std::string GetStoreID(ShopProductNames product);  // of the present price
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

    /// A member's name or number; the first product when it is neither.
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

/// What a price was before its discount, in the steps in which shops set prices.
double OriginalPrice(double price, int discountPercent, const std::string& isoCurrencyCode);

}  // namespace Corvale::IAP
