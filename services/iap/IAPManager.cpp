/*
 * Takes a purchase from the connection with the store to its saved and confirmed delivery.
 * Initialize loads the settings and connects; the connection leads to the products, these lead to
 * the purchases, and the start is complete when both have been answered. Pending orders go through
 * one path whichever way they arrive: mark, give, save, confirm. The steps share the store id and
 * callback of the running purchase and the delivered order ids in the preferences. The settings
 * must be loaded before the store is listened to, because the handlers use them without a check.
 */
#include "services/iap/IAPManager.h"

#include <algorithm>

#include "engine/core/Lists.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Web.h"
#include "services/common/EngineEvents.h"
#include "services/iap/PlayMoneyShop.h"
#include "services/iap/ScreenWriter.h"
#include "services/master/ads/Ads.h"
#include "services/master/analytics/Analytics.h"

namespace Corvale::IAP::Internal {

using Status = IAPOperationStatus;

// Each purchases answer restarts this wait, so a burst of answers leads to one notice. Answers at
// seconds 0 and 3 raise OnPurchasesReady once, at second 7.
static constexpr int PURCHASES_DEBOUNCE_SECONDS = 4;
// Order ids separated by line breaks. An id is added just before the goods are given and removed
// when the store confirms the order, when giving fails, or when a later start finds the order no
// longer pending.
static constexpr const char* DELIVERED_ORDERS_KEY = "IAP_DeliveredOrders";  // not yet confirmed by the store

// A static inside a function is created on first use, so it does not depend on the order in which
// other static objects are initialized.
static std::unique_ptr<IAPManager>& TheManager() {
    static std::unique_ptr<IAPManager> manager;
    return manager;
}

// After Reset, the next call builds a new manager, so a reference from before must not be kept.
IAPManager& IAPManager::Get() {
    if (!TheManager()) TheManager().reset(new IAPManager);
    return *TheManager();
}
void IAPManager::Reset() { TheManager().reset(); }
IAPManager::IAPManager() = default;

// Answers through a completion, so nothing blocks during the pause. The delayed callback captures
// the completion and not the policy, so it can still run when the policy is gone. Cancelling
// affects later questions only: an answer that is already scheduled still becomes true.
Completion<bool> RetryPolicyEndless::ShouldRetry() {
    const Completion<bool> answer;
    if (isCancelled)
        answer.Set(false);
    else
        CallLaterReal(nullptr, retryPeriod, Callback<>(nullptr, [answer] { answer.Set(true); }));
    return answer;
}

// ---- start ----

void IAPManager::Initialize(InitProductsCallback complete) {
    const Ref<IAPData> data = Assets::Load<IAPData>(IAPData::AssetName);
    if (!data) {
        Log::Error("No products available -> Go to Tools->Corvale->IAP and define your products");
        return;
    }
    settings = data;
    // Read before the store is connected, so that it holds only marks left by earlier runs. A mark
    // from this run must not get in, because a list fetched before its order existed would make
    // that order look settled.
    marksOfEarlierRuns = DeliveredOrders();
    OnInitCompleteWithProducts = complete;
    if (StoreService::IsCoreAsked())
        ConnectToStore();
    else
        RoutineRunner::Run(StartStore());
}

/// Starts the online services and then the store. If one of them takes too long, that is reported, and the start
/// continues when the answer comes.
Routine IAPManager::StartStore() {
    DebugMessage("Starting the online services");
    StoreService::StartCore();
    const double patienceEnds = Time::RealNow() + settings->initializationWaitDelay;
    bool isReported = false;
    while (!StoreService::IsCoreStarted()) {
        // The time limit does not end the loop, it only triggers one report. With a delay of 10,
        // the callbacks hear Fail after 10 real seconds and can still hear Success later, since
        // they stay set.
        if (!isReported && Time::RealNow() >= patienceEnds) {
            isReported = true;
            const std::string fault =
                std::string("The online services did not start: Initialization time out. Internet state ") +
                (Web::IsReachable() ? "reachable" : "not reachable") + ".";
            DebugMessage(fault);
            OnInitCompleteWithProducts(Status::Fail, fault, nullptr);
            OnInitComplete(Status::Fail, fault);
        }
        AWAIT(NextFrame());
    }
    ConnectToStore();
}

// Can be reached directly from Initialize and at the end of StartStore. The guard lets only the
// first call through; otherwise the handlers would be added twice and each order would be
// processed twice.
void IAPManager::ConnectToStore() {
    if (isConnected || isStarting) return;
    isStarting = true;  // never reset, because from here on the store's retry policy reconnects
    DebugMessage("Connecting to the store");
    // The shop, the handlers and the retry policy are set up before Connect, so that no notice is
    // raised while nobody listens.
    OpenPlayMoneyShop(*settings);
    ListenToStore();
    if (settings->reinitUntillSuccess)
        StoreService::RetryWith(std::make_unique<RetryPolicyEndless>(settings->reinitPeriod));
    StoreService::Connect();
    RoutineRunner::Run(GiveUpWaiting(settings->initializationWaitDelay));
}

Routine IAPManager::GiveUpWaiting(int seconds) {
    AWAIT(RealSeconds(seconds));
    // Either flag is enough to stay silent. If the store connected and dropped out again, the
    // disconnect handler has already reported it. Reaching the limit does not stop the attempts to
    // connect.
    if (isConnected || productsReady) co_return;
    OnInitializeFailed(std::string("The store did not answer: Initialization time out. Internet state ") +
                       (Web::IsReachable() ? "reachable" : "not reachable"));
}

// Both callbacks stay set, so one start can report several failures and then a success. Whoever
// passes them must expect more than one call.
void IAPManager::OnInitializeFailed(const std::string& message) {
    const std::string text = "OnInitializedFailed, error: " + message;
    DebugMessage(text);
    OnInitCompleteWithProducts(Status::Fail, text, nullptr);
    OnInitComplete(Status::Fail, text);
}

// Called when the products arrive and when the purchases have settled; whichever comes second
// completes the start. The flag is set before the callbacks run, so a request that leads back here
// does not announce the start again.
void IAPManager::TryCompleteInitialization() {
    if (!productsReady || !purchasesReady || initCompleted) return;
    initCompleted = true;
    OnIapReady.Raise();
    OnInitComplete(Status::Success, "Success");
    OnInitCompleteWithProducts(Status::Success, "Success", &settings->shopProducts);
}

void IAPManager::ListenToStore() {
    StoreService::Notices& store = StoreService::On();
    store.onConnected.Add(this, &IAPManager::OnConnected);
    store.onDisconnected.Add(
        Callback<const std::string&, bool>(this, [this](const std::string& message, bool retryable) {
            DebugMessage(Format("Store disconnected: {0} (IsRetryable: {1})", message, retryable), LogLevel::Error);
            // Cleared before the report, so that a purchase started from one of the callbacks is
            // refused instead of being sent to a store that is gone.
            isConnected = false;
            OnInitializeFailed(message);
        }));
    store.onProductsFetched.Add(this, &IAPManager::OnProductsFetched);
    store.onProductsFetchFailed.Add(Callback<const std::string&>(
        this, [this](const std::string& reason) { OnInitializeFailed("OnProductsFetchFailed: " + reason); }));
    store.onPurchasesFetched.Add(this, &IAPManager::OnPurchasesFetched);
    // Only a warning, because the products can still be shown. The start stays incomplete until a
    // later fetch of the purchases succeeds.
    store.onPurchasesFetchFailed.Add(Callback<const std::string&>(this, [this](const std::string& reason) {
        DebugMessage("OnPurchasesFetchFailed: " + reason, LogLevel::Warning);
    }));
    store.onEntitlementChanged.Add(this, &IAPManager::OnEntitlement);
    store.onPurchasePending.Add(this, &IAPManager::ProcessPendingOrder);
    store.onPurchaseConfirmed.Add(Callback<const StoreOrder&>(this, [this](const StoreOrder& order) {
        DebugMessage("Purchase confirmed, productId: " + order.productId);
        // This is where a mark normally ends. An order without one needs no write to disk.
        if (!DeliveredOrders().contains(order.id)) return;
        MarkDelivered(order.id, false);
        Preferences::Commit({DELIVERED_ORDERS_KEY});
    }));
    const auto fails = [this](const std::string& productId, const std::string& reason) {
        DebugMessage("OnPurchaseFailed called: " + productId + ", " + reason, LogLevel::Warning);
        // A notice about another product must not end the purchase the player is waiting for.
        if (productId == purchaseUnderWay) AnswerPurchase(Status::Fail, "Purchase failed", nullptr);
    };
    store.onPurchaseFailed.Add(Callback<const std::string&, const std::string&>(this, fails));
    // The player will pay elsewhere, or perhaps never, so the game stops waiting for this purchase. If the order is
    // paid later, it is delivered through `IPurchaseDelivery`.
    store.onPurchaseDeferred.Add(
        Callback<const StoreOrder&>(this, [fails](const StoreOrder& order) { fails(order.productId, "deferred"); }));
}

void IAPManager::OnConnected() {
    isConnected = true;
    if (productsReady) return StoreService::FetchPurchases();  // reconnected: only ask again what is owned

    std::vector<std::string> ids;
    // Leaves out repeated ids. Nothing is lost by that, because OnProductsFetched looks up the
    // listing for each offer, so two offers with the same id are both filled.
    const auto add = [&](const std::string& id, const StoreProduct& product) {
        if (Contains(ids, id))
            return DebugMessage("Adding already existing product, will be ignored: " + id, LogLevel::Warning);
        DebugMessage(
            Format("Add product definition {0} {1} {2}", id, EnumName(product.productType), product.isSegmented));
        ids.push_back(id);
    };
    for (const StoreProduct& product : settings->shopProducts) {
        // Each segment has a store id of its own. A product with three segments adds three ids,
        // and its own id is not asked for.
        if (!product.isSegmented) add(product.idGooglePlay, product);
        for (const StoreProduct::Segment& segment : product.segments) add(segment.GetStoreID(), product);
    }
    StoreService::FetchProducts(ids);
}

void IAPManager::OnProductsFetched(const std::vector<StoreListing>& listings) {
    isConnected = true;
    DebugMessage("OnProductsFetched called");
    // An offer that the store does not list, or lists as unavailable, keeps the values it had.
    const auto fill = [&](StoreOffer& offer, const char* step) {
        for (const StoreListing& listing : listings) {
            if (listing.id != offer.idGooglePlay) continue;
            DebugMessage(step + Format("{0} is available {1}", listing.title, listing.available));
            if (!listing.available) return;
            offer.localizedPriceString = listing.priceText;
            offer.price = listing.price.ToDouble();
            offer.isoCurrencyCode = listing.currency;
            offer.localizedDescription = listing.description;
            offer.localizedTitle = listing.title;
        }
    };
    for (StoreProduct& product : settings->shopProducts) {
        if (!product.isSegmented) fill(product, "[InitializeProduct]");
        for (StoreProduct::Segment& segment : product.segments) fill(segment, "[InitializeSegment] ");
        // Must follow the filling of the segments, because it copies the chosen segment's offer
        // into the product. The other way round, the product would keep the old price.
        product.LoadSegment();
    }
    productsReady = true;
    OnProductsReady.Raise();
    StoreService::FetchPurchases();
    // Matters when the purchases settled before the products came. Otherwise SettlePurchases
    // completes the start.
    TryCompleteInitialization();
}

// ---- orders ----

void IAPManager::OnPurchasesFetched(const std::vector<StoreOrder>& orders) {
    // An answer proves that there is a connection. ProcessPendingOrder, called below, does nothing
    // while this flag is false.
    isConnected = true;
    const auto count = [&](StoreOrder::State state) {
        const auto isInState = [&](const StoreOrder& order) { return order.state == state; };
        return int(std::count_if(orders.begin(), orders.end(), isInState));
    };
    DebugMessage(Format("OnPurchasesFetched called, confirmed:{0}, deffered:{1}, pending:{2}",
                        count(StoreOrder::State::Confirmed), count(StoreOrder::State::Deferred),
                        count(StoreOrder::State::Pending)));
    ForgetSettledMarks(orders);
    // An order that cannot be delivered must not block the other orders or the store.
    for (const StoreOrder& order : orders)
        Guarded(this, "order", [&] {
            // Deferred orders match neither line. They are not paid yet, so nothing is given until
            // they are reported as pending.
            if (order.state == StoreOrder::State::Confirmed) ProcessConfirmedOrder(order);
            if (order.state == StoreOrder::State::Pending) ProcessPendingOrder(order);
        });
    purchasesDebounceRoutine.Stop();
    purchasesDebounceRoutine = RoutineRunner::Run(SettlePurchases());
}

/// Waits in real time, because an open window pauses the game, and a player who buys something there must not have to
/// close it first.
Routine IAPManager::SettlePurchases() {
    AWAIT(RealSeconds(PURCHASES_DEBOUNCE_SECONDS));
    purchasesReady = true;
    OnPurchasesReady.Raise();
    TryCompleteInitialization();
}

// Also applies the order to the product: segment, ownership, subscription and receipt. Calling it
// again with the same order gives the same result.
StoreProduct* IAPManager::TakeProductOf(const StoreOrder& order) {
    for (StoreProduct& product : settings->shopProducts) {
        bool isSold = !product.isSegmented && product.idGooglePlay == order.productId;
        for (size_t i = 0; i < product.segments.size() && !isSold; ++i)
            if (product.segments[i].GetStoreID() == order.productId) {
                // Must come before SetActive, which marks the current segment as owned. An order
                // with the id of the third segment selects index 2, and that segment becomes
                // active.
                product.SetSegment(int(i));
                isSold = true;
            }
        if (!isSold) continue;
        // Products of other types are not marked as owned here.
        if (product.productType == ProductType::NonConsumable) product.SetActive(true);
        if (product.productType == ProductType::Subscription) {
            product.subscriptionInfo = order.subscription;
            // Without a subscription record, the order itself counts as proof. With one, the
            // record decides, so a subscription that has ended becomes inactive here.
            product.SetActive(!order.subscription || order.subscription->IsSubscribed());
        }
        // An order without a receipt leaves the known one in place. This comes after SetSegment,
        // which may copy the receipt of an owned segment.
        if (!order.receipt.empty()) product.receipt = order.receipt;
        return &product;
    }
    // No product is sold under this id. The callers then leave the order alone, so a pending one
    // stays unconfirmed.
    return nullptr;
}

// Gives no goods, because those are given while an order is pending. It only updates ownership and
// informs the callbacks.
void IAPManager::ProcessConfirmedOrder(const StoreOrder& order) {
    DebugMessage("Process confirmed orders");
    StoreProduct* product = TakeProductOf(order);
    if (!product) return;
    DebugMessage("Order " + order.id + " confirmed");
    // The store also reports subscriptions that have ended. They must not be taken for the answer to a new purchase.
    if (order.productId == purchaseUnderWay && product->IsActive())
        AnswerPurchase(Status::Success, "Purchase Successful", product);
    // The callback stays set after a restore, so confirmed orders in later answers reach it too.
    onRestored(Status::Success, "Purchase Successful", product);
}

// The same order can come from a notice, from a fetch and from DeliverWaitingOrders. Each way out
// must therefore leave it either finished or ready for another attempt.
void IAPManager::ProcessPendingOrder(const StoreOrder& order) {
    if (confirmedOrders.contains(order.id)) return;  // the order was already handled when this notification came
    // Without a connection the game cannot ask how much a pack contains; the store will report the order again.
    if (!isConnected) return;
    StoreProduct* product = TakeProductOf(order);
    if (!product) return;

    // A marked order has already been given, in this run or an earlier one, and goes straight on
    // to saving and confirming.
    if (!DeliveredOrders().contains(order.id)) {
        // The goods of the running purchase are given by the buyer's callback, those of any other
        // order by the delivery object.
        const bool isAwaited = order.productId == purchaseUnderWay;
        // The game cannot deliver yet. As long as the order is not confirmed, the store keeps it.
        if (!isAwaited && !delivery) return KeepWaiting(order);

        // The goods and this note are saved together, even if the game saves while it delivers. If the game is killed
        // before that, nothing was given and the order comes again. If it is killed afterwards, the order comes again
        // but is only confirmed.
        MarkDelivered(order.id, true);
        try {
            isAwaited ? AnswerPurchase(Status::Success, "Purchase Successful", product)
                      : delivery->DeliverClaim(*product);
        } catch (...) {
            // If the mark stayed, the next attempt would confirm an order whose goods were never
            // given. AnswerPurchase has already let go of its callback by then, so that attempt
            // goes through the delivery object.
            MarkDelivered(order.id, false);
            throw;
        }
        // Without a delivery object, the commit below is the one that saves the mark.
        if (delivery) delivery->SaveDelivered();
    }
    // The store forgets confirmed orders, so it may only be confirmed when the goods are on disk.
    if (!Preferences::Commit() || !Preferences::Store().Secure())
        return DebugMessage("ConfirmPurchase failed: the goods could not be saved", LogLevel::Error);

    try {
        StoreService::Confirm(order.id);
    } catch (const std::exception& fault) {
        // The mark stays and the order is not added to the confirmed ones, so the next report
        // tries the confirmation again.
        DebugMessage(Format("ConfirmPurchase failed: {0}", fault.what()), LogLevel::Error);
        return;
    }
    // The confirmed notice removes the mark. Without this set, a late report that still shows the
    // order as pending would then look like a new order and be given again.
    confirmedOrders.insert(order.id);
    // Sent after the confirmation, so an order that needed several attempts is counted once.
    if (const StoreListing* listing = StoreService::Find(order.productId))
        Master::Analytics::SendIapRevenue(*listing, order.receipt);
}

/// Remembers an order until it can be delivered. Not twice, although the store reports it with every request.
void IAPManager::KeepWaiting(const StoreOrder& order) {
    const auto isSame = [&](const StoreOrder& waiting) { return waiting.id == order.id; };
    if (std::none_of(waitingOrders.begin(), waitingOrders.end(), isSame)) waitingOrders.push_back(order);
}

void IAPManager::DeliverWaitingOrders() {
    // The list is emptied before the loop, because ProcessPendingOrder may put an order back
    // through KeepWaiting, which would change the list while it is being walked. An order skipped
    // for lack of a connection is not put back.
    for (const StoreOrder& order : std::exchange(waitingOrders, {}))
        Guarded(this, "order", [&] { ProcessPendingOrder(order); });
}

// Reads the preferences on each call, so a change by MarkDelivered is seen at once. Empty pieces
// are skipped, so that an empty text does not count as an order id.
std::set<std::string> IAPManager::DeliveredOrders() const {
    std::set<std::string> ids;
    for (const std::string& id : Split(Preferences::GetString(DELIVERED_ORDERS_KEY), '\n'))
        if (!id.empty()) ids.insert(id);
    return ids;
}

// Changes the preferences without committing them, so the caller decides what is saved together
// with the mark. Adding a known id or removing an unknown one changes nothing.
void IAPManager::MarkDelivered(const std::string& orderId, bool isDelivered) {
    std::set<std::string> ids = DeliveredOrders();
    if (isDelivered)
        ids.insert(orderId);
    else
        ids.erase(orderId);
    Preferences::SetString(DELIVERED_ORDERS_KEY, Join({ids.begin(), ids.end()}, "\n"));
}

void IAPManager::ForgetSettledMarks(const std::vector<StoreOrder>& orders) {
    // Taking the ids out limits this to the first list of the run. Later lists find nothing to
    // check.
    for (const std::string& id : std::exchange(marksOfEarlierRuns, {})) {
        const auto waits = [&](const StoreOrder& order) {
            return order.id == id && order.state == StoreOrder::State::Pending;
        };
        // With marks for A and B and only B still pending, A is removed. B keeps its mark and is
        // then confirmed without being given again.
        if (std::none_of(orders.begin(), orders.end(), waits)) MarkDelivered(id, false);
    }
}

void IAPManager::OnEntitlement(const std::string& productId, bool owned) {
    for (StoreProduct& product : settings->shopProducts) {
        // Read before the segment and the ownership change, for the comparison at the end.
        const bool wasActive = product.IsActive();
        int segment = -1;
        for (size_t i = 0; i < product.segments.size(); ++i)
            if (product.segments[i].GetStoreID() == productId) segment = int(i);
        // A segmented product is recognized only by the ids of its segments, never by its own.
        if (segment < 0 && (product.isSegmented || product.idGooglePlay != productId)) continue;
        if (segment >= 0) product.SetSegment(segment);
        if (owned)
            for (const StoreOrder& order : StoreService::Orders())
                if (order.productId == productId) {  // the last order is the valid one
                    product.subscriptionInfo = order.subscription;
                    if (!order.receipt.empty()) product.receipt = order.receipt;
                }
        product.SetActive(owned);
        // A segmented product counts as owned while any segment is. If one of two owned segments
        // is lost, it stays active and no notice is raised.
        if (product.IsActive() != wasActive) OnEntitlementsUpdated.Raise(product);
        return;
    }
}

// ---- buying ----

/// Calls the callback of the running purchase, and removes it first, so that it is called only once.
void IAPManager::AnswerPurchase(Status status, const std::string& message, StoreProduct* product) {
    // Both fields are cleared before the callback runs, because it may start the next purchase,
    // which clearing them afterwards would wipe out.
    purchaseUnderWay.clear();
    const PurchaseCallback complete = std::exchange(OnCompleteMethod, {});
    complete(status, message, product);
}

void IAPManager::BuyProduct(ShopProductNames name, PurchaseCallback complete) {
    DebugMessage("IAPManager Buy Process Started for " + EnumName(name));
    if (!settings) {
        complete(Status::Fail, "Store not initialized.", nullptr);
        return;
    }
    for (const StoreProduct& product : settings->shopProducts) {
        if (product.productName != EnumName(name)) continue;
        OnCompleteMethod = complete;
        // Set before the store is called, because its notices are compared with this id.
        purchaseUnderWay = product.GetStoreID();
        Master::Ads::SkipNextAppOpen();
        DebugMessage("Buy product with id: " + purchaseUnderWay);
        if (isConnected) return StoreService::Purchase(purchaseUnderWay);
        DebugMessage("BuyProductID FAIL. Store not initialized.");
        // Also clears the id and the callback. An id left behind would make a later order look
        // like the awaited one.
        return AnswerPurchase(Status::Fail, "Store not initialized.", nullptr);
    }
}

// On success the callback is only stored here; ProcessConfirmedOrder calls it for each confirmed
// order. RestoreDone is called on all three ways out.
void IAPManager::RestorePurchases(PurchaseCallback complete) {
    if (!isConnected) {
        DebugMessage("RestorePurchases FAIL. Not initialized.");
        RestoreDone();
        return;
    }
    StoreService::Restore([this, complete](bool success, const std::string& fault) {
        if (success) {
            onRestored = complete;
            DebugMessage("Restore Successful");
        } else {
            DebugMessage("Restoration failed " + fault);
            complete(Status::Fail, "Not supported on this platform.Current = Desktop", nullptr);
        }
        RestoreDone();
    });
}

// Throws a logic_error before the settings are loaded, and an invalid_argument from the settings
// when the product is not listed.
StoreProduct& IAPManager::Find(ShopProductNames name) {
    if (!settings) throw std::logic_error("the shop has not been started");
    return settings->Find(name);
}

// Silent until the settings are loaded, because they hold the switch. The level and the prefix go
// to the log only.
void IAPManager::DebugMessage(const std::string& message, LogLevel level) const {
    if (!settings || !settings->debug) return;
    Log::Write(level, nullptr, "[IAP] " + message);
    ScreenWriter::Write(message);
}

}  // namespace Corvale::IAP::Internal
