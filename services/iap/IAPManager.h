#pragma once
// Behind the facade: connects to the store, keeps what it says about products and ownership, and sees
// that paid goods are delivered exactly once.

#include <set>

#include "services/iap/Api.h"

namespace Corvale::IAP::Internal {

/// Tries again for ever, with the same pause.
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
    /// As on a fresh start (tests).
    static void Reset();

    void Initialize(InitProductsCallback complete);
    bool IsConnected() const { return isConnected; }
    void BuyProduct(ShopProductNames name, PurchaseCallback complete);
    void RestorePurchases(PurchaseCallback complete);

    /// The listed product; throws when the settings do not have it.
    StoreProduct& Find(ShopProductNames name);
    bool HasProducts() const { return settings && !settings->shopProducts.empty(); }

    InitCallback OnInitComplete;
    Callback<> RestoreDone;
    Event<> OnProductsReady, OnPurchasesReady, OnIapReady;
    Event<StoreProduct&> OnEntitlementsUpdated;
    IPurchaseDelivery* delivery = nullptr;
    /// Orders that came before there was a purchase layer.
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

    /// The product sold under a store id, switched to that segment. Null when there is none.
    StoreProduct* TakeProductOf(const StoreOrder& order);
    void ProcessConfirmedOrder(const StoreOrder& order);
    void ProcessPendingOrder(const StoreOrder& order);
    void KeepWaiting(const StoreOrder& order);
    void AnswerPurchase(IAPOperationStatus status, const std::string& message, StoreProduct* product);

    std::set<std::string> DeliveredOrders() const;
    /// A run that was killed after its confirmation left its mark behind; the store no longer lists that order.
    void ForgetSettledMarks(const std::vector<StoreOrder>& orders);
    void MarkDelivered(const std::string& orderId, bool isDelivered);
    void DebugMessage(const std::string& message, LogLevel level = LogLevel::Info) const;

    Ref<IAPData> settings;
    InitProductsCallback OnInitCompleteWithProducts;
    PurchaseCallback OnCompleteMethod;  // of the purchase under way
    std::string purchaseUnderWay;       // its store id
    PurchaseCallback onRestored;
    std::vector<StoreOrder> waitingOrders;
    std::set<std::string> confirmedOrders;  // of this run
    std::set<std::string> marksOfEarlierRuns;
    RoutineHandle purchasesDebounceRoutine;
    bool isStarting = false, isConnected = false;
    bool productsReady = false, purchasesReady = false, initCompleted = false;
};

}  // namespace Corvale::IAP::Internal
