#pragma once
// Stands in for the app store of a phone. It sells for play money: it asks the player in a dialog and keeps its orders
// in a file. Testers and scripts can make it fail, slow or offline.

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/DateTime.h"
#include "engine/core/Text.h"
#include "engine/routine/Routine.h"

namespace engine {

enum class StoreKind { Consumable, NonConsumable, Subscription };

/// A product as the store lists it.
struct StoreListing {
    std::string id;
    StoreKind kind = StoreKind::Consumable;
    std::string title;
    std::string description;
    Decimal price;
    std::string currency = "USD";  // ISO 4217
    std::string priceText;         // as players read it
    bool available = true;
};

/// The state of a subscription. Dates are UTC.
struct SubscriptionRecord {
    std::string productId;
    DateTime purchased;
    DateTime expires;
    bool IsSubscribed() const;  // at this moment

    bool isFreeTrial = false, isIntroductory = false;  // only at the beginning; afterwards the normal price is paid
    bool isRenewing = false, isCancelled = false;
    DateTime cancelled;
    TimeSpan freeTrial, introductoryPeriod;
    std::string introductoryPrice;  // as players read it
    int64_t introductoryCycles = 0;
};

struct StoreOrder {
    enum class State {
        Deferred,   // the buyer still has to pay elsewhere, and may never do so
        Pending,    // paid; stays so until the game has delivered and confirmed it
        Confirmed,  // delivered
    };
    std::string id;
    std::string productId;
    State state = State::Pending;
    DateTime ordered;
    std::string receipt;  // JSON text
    std::optional<SubscriptionRecord> subscription;
};

/// Decides when to try again after the connection to the store was lost.
class IStoreRetryPolicy {
public:
    virtual ~IStoreRetryPolicy() = default;
    /// Completed when it is time to decide: true to try again, false to give up.
    virtual Completion<bool> ShouldRetry() = 0;
    virtual void Cancel() = 0;
};

struct StoreService {
    /// Sets the products that are for sale and the file in which orders are kept. Without a file they are not kept.
    static void Open(std::vector<StoreListing> catalogue, const std::string& ordersFile);

    /// Must be called before the store is used; it is ready in one of the next frames. Offline, neither this call nor
    /// those below get any answer.
    static void StartCore();
    static bool IsCoreAsked();
    static bool IsCoreStarted();
    /// Connects to the store. onConnected is raised then, and again whenever a lost connection is back.
    static void Connect();
    static void RetryWith(std::unique_ptr<IStoreRetryPolicy> policy);
    static void FetchProducts(const std::vector<std::string>& ids);
    static void FetchPurchases();
    /// Opens the dialog. The answer is a pending order, a deferred one, or a failure.
    static void Purchase(const std::string& productId);
    /// Tells the store that the game has delivered the product. A consumable can then be bought again; other products
    /// stay owned. Throws while the store cannot be reached.
    static void Confirm(const std::string& orderId);
    /// Reports all orders of owned products again, then calls `done(success, fault)`.
    static void Restore(std::function<void(bool, const std::string&)> done);
    static const StoreListing* Find(const std::string& productId);

    /// The store's events. They are raised at the start of a frame.
    struct Notices {
        Event<> onConnected;
        Event<const std::string& /*message*/, bool /*retryable*/> onDisconnected;
        Event<const std::vector<StoreListing>&> onProductsFetched;
        Event<const std::string&> onProductsFetchFailed;
        Event<const std::vector<StoreOrder>&> onPurchasesFetched;
        Event<const std::string&> onPurchasesFetchFailed;
        Event<const StoreOrder&> onPurchasePending;
        Event<const StoreOrder&> onPurchaseDeferred;
        Event<const StoreOrder&> onPurchaseConfirmed;
        Event<const std::string& /*productId*/, const std::string& /*reason*/> onPurchaseFailed;
        Event<const std::string& /*productId*/, bool /*owned*/> onEntitlementChanged;
    };
    static Notices& On();

    // ---- the play-money shop ----

    /// The product that the open dialog offers; null when none is open.
    static const StoreListing* Dialog();
    static void AnswerDialog(bool buy);
    /// Raised with true when the dialog opens, with false when it closes. It pauses the application.
    static Event<bool>& OnDialog();

    enum class Mood {
        Works,
        Offline,  // cannot be reached; an existing connection is lost
        Defers,   // purchases are deferred until PayDeferred() is called
        Fails,    // refuses every purchase
    };
    static void SetMood(Mood mood);
    static void SetDelay(float seconds);
    /// Acts as if the buyer had now paid the deferred orders.
    static void PayDeferred();
    /// Acts as if the store had refunded an owned product.
    static void Refund(const std::string& productId);
    /// Makes the dialog answer itself after a moment, for scripted runs; nothing: it waits for the player.
    static void AnswerByItself(std::optional<bool> buy);
    static const std::vector<StoreOrder>& Orders();

    static void Advance(float realSeconds);
    static void Reset();
};

}  // namespace engine
