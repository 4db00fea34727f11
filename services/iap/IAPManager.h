#pragma once
// The implementation behind `Api.h`. Connects to the store, keeps its data about products and ownership, and makes sure
// that what was paid for is delivered exactly once.

#include <set>

#include "services/iap/Api.h"

namespace Corvale::IAP::Internal {

/// Tries to connect for ever, with equal pauses.
class RetryPolicyEndless final : public IStoreRetryPolicy {
public:
    explicit RetryPolicyEndless(int retryPeriod) : retryPeriod(retryPeriod) {}
    Completion<bool> ShouldRetry() override;
    void Cancel() override { isCancelled = true; }

private:
    int retryPeriod;  // seconds
    bool isCancelled = false;
};

class IAPManager final : public Object {
public:
    static IAPManager& Get();
    /// Resets everything, for tests.
    static void Reset();

    void Initialize(InitProductsCallback complete);
    bool IsConnected() const { return isConnected; }
    void BuyProduct(ShopProductNames name, PurchaseCallback complete);
    void RestorePurchases(PurchaseCallback complete);

    /// Throws when the settings do not have the product.
    StoreProduct& Find(ShopProductNames name);
    bool HasProducts() const { return settings && !settings->shopProducts.empty(); }

    InitCallback OnInitComplete;
    Callback<> RestoreDone;
    Event<> OnProductsReady, OnPurchasesReady, OnIapReady;
    Event<StoreProduct&> OnEntitlementsUpdated;
    IPurchaseDelivery* delivery = nullptr;
    /// Delivers orders that came before `delivery` was set.
    void DeliverWaitingOrders();

private:
    IAPManager();
    Routine StartStore();
    void ConnectToStore();
    Routine GiveUpWaiting(int seconds);
    void OnInitializeFailed(const std::string& message);
    void TryCompleteInitialization();

    void ListenToStore();
    void OnConnected();
    void OnProductsFetched(const std::vector<StoreListing>& listings);
    void OnPurchasesFetched(const std::vector<StoreOrder>& orders);
    Routine SettlePurchases();
    void OnEntitlement(const std::string& productId, bool owned);

    /// Finds the product of an order by its store id, and sets the product's segment (price) to that of the order. Null
    /// when there is none.
    StoreProduct* TakeProductOf(const StoreOrder& order);
    void ProcessConfirmedOrder(const StoreOrder& order);
    void ProcessPendingOrder(const StoreOrder& order);
    void KeepWaiting(const StoreOrder& order);
    void AnswerPurchase(IAPOperationStatus status, const std::string& message, StoreProduct* product);

    std::set<std::string> DeliveredOrders() const;
    /// Removes notes about delivered orders that the store no longer lists. They remain when the game is killed right
    /// after a confirmation.
    void ForgetSettledMarks(const std::vector<StoreOrder>& orders);
    void MarkDelivered(const std::string& orderId, bool isDelivered);
    void DebugMessage(const std::string& message, LogLevel level = LogLevel::Info) const;

    Ref<IAPData> settings;
    InitProductsCallback OnInitCompleteWithProducts;
    PurchaseCallback OnCompleteMethod;  // callback of the running purchase
    std::string purchaseUnderWay;       // store id of the product that is being bought
    PurchaseCallback onRestored;
    std::vector<StoreOrder> waitingOrders;
    std::set<std::string> confirmedOrders;  // since the game started
    std::set<std::string> marksOfEarlierRuns;
    RoutineHandle purchasesDebounceRoutine;
    bool isStarting = false, isConnected = false;
    bool productsReady = false, purchasesReady = false, initCompleted = false;
};

}  // namespace Corvale::IAP::Internal
