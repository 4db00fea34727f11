#pragma once
// The platform's store as a client sees it. On the desktop there is none, so this one sells for play
// money: it keeps its own file of orders, and asks the player in a dialog. Testers and scripts decide
// how well it works.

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

/// How a subscription stands; dates are UTC.
struct SubscriptionRecord {
    std::string productId;
    DateTime purchased;
    DateTime expires;
    bool IsSubscribed() const;  // now

    bool isFreeTrial = false, isIntroductory = false;  // for now; then it costs its price
    bool isRenewing = false, isCancelled = false;
    DateTime cancelled;
    TimeSpan freeTrial, introductoryPeriod;
    std::string introductoryPrice;  // as players read it
    int64_t introductoryCycles = 0;
};

struct StoreOrder {
    enum class State {
        Deferred,   // to be paid elsewhere, perhaps never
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

/// Asked after the connection was lost, until it is back.
class IStoreRetryPolicy {
public:
    virtual ~IStoreRetryPolicy() = default;
    /// Answers when it is time: true to try again.
    virtual Completion<bool> ShouldRetry() = 0;
    virtual void Cancel() = 0;
};

struct StoreService {
    /// What the shop has on its shelves, and the file of what was ordered (none: not kept).
    static void Open(std::vector<StoreListing> catalogue, const std::string& ordersFile);

    /// What the store needs to have running first; ready in one of the next frames. Offline there is no
    /// answer at all, also to the calls below.
    static void StartCore();
    static bool IsCoreAsked();
    static bool IsCoreStarted();
    /// Answered by onConnected, also when a lost connection is back.
    static void Connect();
    static void RetryWith(std::unique_ptr<IStoreRetryPolicy> policy);
    static void FetchProducts(const std::vector<std::string>& ids);
    static void FetchPurchases();
    /// Opens the dialog. The answer is a pending order, a deferred one, or a failure.
    static void Purchase(const std::string& productId);
    /// The goods are delivered: a consumable may be bought again, others stay owned. Throws while the
    /// store cannot be reached.
    static void Confirm(const std::string& orderId);
    /// Orders that are still owned are reported again, then `done(success, fault)` is called.
    static void Restore(std::function<void(bool, const std::string&)> done);
    static const StoreListing* Find(const std::string& productId);

    /// Raised at a frame's start.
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

    /// What the dialog on screen offers; null without one.
    static const StoreListing* Dialog();
    static void AnswerDialog(bool buy);
    /// True when the dialog comes on, false when it goes. It pauses the application.
    static Event<bool>& OnDialog();

    enum class Mood {
        Works,
        Offline,  // does not connect; a connection breaks off
        Defers,   // "pay at the counter": paid by PayDeferred
        Fails,    // refuses every purchase
    };
    static void SetMood(Mood mood);
    static void SetDelay(float seconds);
    /// The buyer has paid at the counter.
    static void PayDeferred();
    /// The store takes an owned product back.
    static void Refund(const std::string& productId);
    /// The dialog answers itself after a moment, for scripted runs.
    static void AnswerByItself(std::optional<bool> buy);
    static const std::vector<StoreOrder>& Orders();

    static void Advance(float realSeconds);
    static void Reset();
};

}  // namespace engine
