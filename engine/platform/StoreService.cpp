/*
 * Plays the part of an app store: it sells from a catalogue, keeps the orders in a text file and
 * reports through events. Requests mostly just note a wish or queue an answer; Advance, called
 * with the passed time, moves the connection on and gives the answers that are due. Open supplies
 * the catalogue and orders, and Connect must have taken effect before purchases or fetches
 * succeed. A purchase passes from the dialog to a stored order, then to a notice, and ends when
 * Confirm is called. All of it shares one state object, which Reset throws away.
 */
#include "engine/platform/StoreService.h"

#include <algorithm>
#include <fstream>
#include <stdexcept>
#include <utility>

#include "engine/core/Clock.h"
#include "engine/core/Lists.h"
#include "engine/core/Log.h"
#include "engine/platform/AppInfo.h"
#include "engine/platform/LateAnswers.h"

namespace engine {

// Everything the store remembers. Queued answers refer to this object and are kept in its own
// `answers`.
struct StoreServiceState {
    std::vector<StoreListing> catalogue;
    std::string ordersFile;
    std::vector<StoreOrder> orders;
    StoreService::Notices notices;
    LateAnswers answers;
    // StartCore sets only the first; Advance sets the second once the store is not offline. Going
    // offline later does not take it back.
    bool coreAsked = false, coreStarted = false;
    // `connecting` is a wish that waits while the store is offline. `connected` becomes true only
    // when the queued answer to it is given.
    bool connecting = false, connected = false;
    std::unique_ptr<IStoreRetryPolicy> retryPolicy;
    // The policy's decision after a lost connection, which Advance polls until it is done.
    std::optional<Completion<bool>> retry;
    // Points into `catalogue`, so the catalogue must not be replaced while a dialog is open.
    const StoreListing* dialog = nullptr;
    float dialogSeconds = 0;
    // Empty: the dialog waits for AnswerDialog. Otherwise true buys and false cancels, after one
    // second.
    std::optional<bool> ownAnswer;
    Event<bool> onDialog;
    StoreService::Mood mood = StoreService::Mood::Works;
    float delay = 0;

    static std::optional<StoreServiceState>& Slot() {
        static std::optional<StoreServiceState> state;
        return state;
    }
    static StoreServiceState& Get() {
        if (!Slot()) Slot().emplace();
        return *Slot();
    }

    // The extra delay is read when the answer is queued, so a later SetDelay does not move answers
    // already waiting. With a delay of 2, a product fetch is queued for 2.2 seconds.
    void AnswerAfter(float seconds, std::function<void()> give) { answers.Add(seconds + delay, std::move(give)); }

    /// One order a line: id, product, state, date. Everything else follows from the catalogue.
    void ReadOrders() {
        // A file that does not exist gives no lines, so the first run simply starts without
        // orders.
        orders.clear();
        std::ifstream file(ordersFile);
        std::string line;
        while (std::getline(file, line)) {
            const std::vector<std::string> parts = Split(line, '\t');
            // A wrong number of parts, a bad date and a bad state all end as state -1, so the one
            // check below catches them. Past that check `date` is certain to hold a value.
            const std::optional<DateTime> date = parts.size() == 4 ? DateTime::Parse(parts[3]) : std::nullopt;
            const int state = date ? int(ParseNumber(parts[2], -1)) : -1;
            // Relies on Confirmed being the highest state. The file holds the states as numbers,
            // so reordering them would change the meaning of saved orders. A line left out here is
            // also gone from the file after the next WriteOrders, which writes the whole list
            // anew.
            if (state < 0 || state > int(StoreOrder::State::Confirmed)) {
                Log::Warning("[Store] unreadable order left out: " + Utf8Cut(line, 80));
                continue;
            }
            orders.push_back(MakeOrder(parts[0], parts[1], StoreOrder::State(state), *date));
        }
    }

    void WriteOrders() const {
        // Without a file name the orders live only in memory.
        if (ordersFile.empty()) return;
        std::string lines;
        for (const StoreOrder& order : orders)
            lines += order.id + "\t" + order.productId + "\t" + std::to_string(int(order.state)) + "\t" +
                     order.ordered.Text() + "\n";
        const std::string fault = AppInfo::ReplaceFile(ordersFile, lines);
        if (!fault.empty()) Log::Error("[Store] orders not kept: " + fault);
    }

    // Derives the receipt and subscription instead of storing them. A subscription lasts seven
    // days from the order's date: ordered on 1 March, it expires on 8 March at the same time.
    StoreOrder MakeOrder(const std::string& id, const std::string& productId, StoreOrder::State state,
                         DateTime date) const {
        StoreOrder order{id, productId, state, date, "", std::nullopt};
        order.receipt = R"({"Store":"fake","TransactionID":")" + id + R"(","Payload":"play money"})";
        const StoreListing* listing = StoreService::Find(productId);
        if (listing && listing->kind == StoreKind::Subscription)
            order.subscription = SubscriptionRecord{productId, date, date + TimeSpan::Days(7)};
        return order;
    }

    StoreOrder* FindOrder(const std::string& id) {
        return FindFirst(orders, [&](const StoreOrder& order) { return order.id == id; });
    }

    // Stores the order before its notice is queued, so that a game that ends in between still
    // finds it with the next FetchPurchases. The mood counts at the moment the dialog is answered,
    // not when Purchase was called.
    void Sell(const StoreListing& listing) {
        const DateTime now = Calendar::UtcNow();
        const auto state =
            mood == StoreService::Mood::Defers ? StoreOrder::State::Deferred : StoreOrder::State::Pending;
        const std::string start = "play-" + std::to_string(int64_t(now.ToUnix())) + "-";
        // Two orders within the same second share `start`, so the number keeps ids unique: the
        // first ends in "-1", the second in "-2". Confirm finds orders by id alone.
        int number = 1;
        while (FindOrder(start + std::to_string(number))) ++number;
        const StoreOrder order = MakeOrder(start + std::to_string(number), listing.id, state, now);
        orders.push_back(order);
        WriteOrders();
        // Captures a copy, because `orders` may grow or shrink before the answer is given.
        AnswerAfter(0, [this, order] {
            if (order.state == StoreOrder::State::Deferred)
                notices.onPurchaseDeferred.RaiseGuarded(order);
            else
                notices.onPurchasePending.RaiseGuarded(order);
        });
    }

    void Refuse(const std::string& productId, const std::string& reason) {
        AnswerAfter(0, [this, productId, reason] { notices.onPurchaseFailed.RaiseGuarded(productId, reason); });
    }
};

// At the exact moment of expiry the subscription is already over.
bool SubscriptionRecord::IsSubscribed() const { return Calendar::UtcNow() < expires; }

void StoreService::Open(std::vector<StoreListing> catalogue, const std::string& ordersFile) {
    StoreServiceState& state = StoreServiceState::Get();
    state.catalogue = std::move(catalogue);
    state.ordersFile = ordersFile;
    // Must come after the catalogue is set, because MakeOrder looks there to see which orders are
    // subscriptions.
    state.ReadOrders();
}

void StoreService::StartCore() { StoreServiceState::Get().coreAsked = true; }
bool StoreService::IsCoreAsked() { return StoreServiceState::Get().coreAsked; }
bool StoreService::IsCoreStarted() { return StoreServiceState::Get().coreStarted; }
void StoreService::RetryWith(std::unique_ptr<IStoreRetryPolicy> policy) {
    StoreServiceState::Get().retryPolicy = std::move(policy);
}
void StoreService::Connect() { StoreServiceState::Get().connecting = true; }
StoreService::Notices& StoreService::On() { return StoreServiceState::Get().notices; }

void StoreService::FetchProducts(const std::vector<std::string>& ids) {
    StoreServiceState& state = StoreServiceState::Get();
    state.AnswerAfter(0.2f, [&state, ids] {
        // The connection is checked when the answer is given, not when it was asked for. A fetch
        // made shortly before the connection stands can therefore still succeed.
        if (!state.connected) {
            state.notices.onProductsFetchFailed.RaiseGuarded("not connected");
            return;
        }
        std::vector<StoreListing> found;
        // Unknown ids are left out without a fault, while listings that are not available are
        // still returned.
        for (const std::string& id : ids)
            if (const StoreListing* listing = Find(id)) found.push_back(*listing);
        state.notices.onProductsFetched.RaiseGuarded(found);
    });
}

void StoreService::FetchPurchases() {
    StoreServiceState& state = StoreServiceState::Get();
    state.AnswerAfter(0.2f, [&state] {
        if (!state.connected) {
            state.notices.onPurchasesFetchFailed.RaiseGuarded("not connected");
            return;
        }
        // Delivered consumables are no longer reported. All other orders are reported with each fetch.
        std::vector<StoreOrder> current;
        for (const StoreOrder& order : state.orders) {
            const StoreListing* listing = Find(order.productId);
            // A confirmed order whose product is no longer in the catalogue counts as used up too.
            // Orders that are not yet confirmed are reported in either case.
            const bool usedUp =
                order.state == StoreOrder::State::Confirmed && (!listing || listing->kind == StoreKind::Consumable);
            if (!usedUp) current.push_back(order);
        }
        state.notices.onPurchasesFetched.RaiseGuarded(current);
    });
}

// Only opens the dialog; the sale itself happens in AnswerDialog. A refusal arrives as a queued
// onPurchaseFailed.
void StoreService::Purchase(const std::string& productId) {
    StoreServiceState& state = StoreServiceState::Get();
    const StoreListing* listing = Find(productId);
    // Only a confirmed order of a non-consumable blocks a further purchase.
    const bool owned = listing && listing->kind == StoreKind::NonConsumable &&
                       std::any_of(state.orders.begin(), state.orders.end(), [&](const StoreOrder& order) {
                           return order.productId == productId && order.state == StoreOrder::State::Confirmed;
                       });
    if (!state.connected || !listing || !listing->available || owned || state.dialog || state.mood == Mood::Fails) {
        // The first reason that applies is given. "refused" covers the rest: a product that is not
        // available, another open dialog, or the mood Fails.
        const char* const reason = !state.connected ? "not connected"
                                   : !listing       ? "unknown product"
                                   : owned          ? "owned already"
                                                    : "refused";
        state.Refuse(productId, reason);
        return;
    }
    state.dialog = listing;
    state.dialogSeconds = 0;
    state.onDialog.RaiseGuarded(true);
}

// Throws when there is no connection or no such order. Otherwise the new state is saved at once,
// and only the notice waits in the queue.
void StoreService::Confirm(const std::string& orderId) {
    StoreServiceState& state = StoreServiceState::Get();
    if (!state.connected) throw std::runtime_error("the store is not connected");
    StoreOrder* order = state.FindOrder(orderId);
    if (!order) throw std::runtime_error("no order " + orderId);
    order->state = StoreOrder::State::Confirmed;
    state.WriteOrders();
    state.AnswerAfter(0, [&state, confirmed = *order] { state.notices.onPurchaseConfirmed.RaiseGuarded(confirmed); });
}

void StoreService::Restore(std::function<void(bool, const std::string&)> done) {
    StoreServiceState& state = StoreServiceState::Get();
    state.AnswerAfter(0.3f, [&state, done = std::move(done)] {
        // Success means only that the store was reached. The purchases follow through the notices
        // of FetchPurchases, so with no extra delay they are due about 0.3 + 0.2 seconds after the
        // call.
        done(state.connected, state.connected ? "" : "not connected");
        if (state.connected) FetchPurchases();
    });
}

// The result points into the catalogue and is good only until the next Open or Reset.
const StoreListing* StoreService::Find(const std::string& productId) {
    for (const StoreListing& listing : StoreServiceState::Get().catalogue)
        if (listing.id == productId) return &listing;
    return nullptr;
}

const StoreListing* StoreService::Dialog() { return StoreServiceState::Get().dialog; }

void StoreService::AnswerDialog(bool buy) {
    StoreServiceState& state = StoreServiceState::Get();
    if (!state.dialog) return;
    // The dialog is cleared before the event below is raised, so a handler may call Purchase again
    // without being refused for an open dialog.
    const StoreListing& listing = *std::exchange(state.dialog, nullptr);
    if (buy)
        state.Sell(listing);
    else
        state.Refuse(listing.id, "cancelled");
    state.onDialog.RaiseGuarded(false);
}

Event<bool>& StoreService::OnDialog() { return StoreServiceState::Get().onDialog; }
void StoreService::SetMood(Mood mood) { StoreServiceState::Get().mood = mood; }
void StoreService::SetDelay(float seconds) { StoreServiceState::Get().delay = seconds; }
void StoreService::AnswerByItself(std::optional<bool> buy) { StoreServiceState::Get().ownAnswer = buy; }
const std::vector<StoreOrder>& StoreService::Orders() { return StoreServiceState::Get().orders; }

void StoreService::PayDeferred() {
    StoreServiceState& state = StoreServiceState::Get();
    for (StoreOrder& order : state.orders) {
        if (order.state != StoreOrder::State::Deferred) continue;
        order.state = StoreOrder::State::Pending;
        // Without a connection no notice is sent; the next successful FetchPurchases reports the
        // order as pending.
        if (state.connected)
            state.AnswerAfter(0, [&state, paid = order] { state.notices.onPurchasePending.RaiseGuarded(paid); });
    }
    state.WriteOrders();
}

// Removes every order of the product, and raises the notice even if there was none.
void StoreService::Refund(const std::string& productId) {
    StoreServiceState& state = StoreServiceState::Get();
    std::erase_if(state.orders, [&](const StoreOrder& order) { return order.productId == productId; });
    state.WriteOrders();
    state.AnswerAfter(0, [&state, productId] { state.notices.onEntitlementChanged.RaiseGuarded(productId, false); });
}

// Moves the connection on first and gives the due answers afterwards, so they see this frame's
// connection: a fetch that falls due just as the store goes offline reports "not connected".
void StoreService::Advance(float realSeconds) {
    StoreServiceState& state = StoreServiceState::Get();
    if (state.coreAsked && state.mood != Mood::Offline) state.coreStarted = true;
    if (state.retry && state.retry->Done()) {
        // A yes becomes a new wish to connect, which waits until the store is no longer offline. A
        // no ends the attempts until Connect is called.
        state.connecting = state.retry->Value();
        state.retry.reset();
    }
    if (state.connecting && state.mood != Mood::Offline) {
        // Cleared at once, so that the following frames do not queue the same answer again.
        state.connecting = false;
        state.AnswerAfter(0, [&state] {
            state.connected = true;
            state.notices.onConnected.RaiseGuarded();
        });
    }
    // A loss takes effect immediately, without the extra delay. With no retry policy the store
    // then stays disconnected until Connect is called.
    if (state.connected && state.mood == Mood::Offline) {
        state.connected = false;
        state.notices.onDisconnected.RaiseGuarded("connection lost", true);
        if (state.retryPolicy) state.retry = state.retryPolicy->ShouldRetry();
    }

    state.answers.Advance(realSeconds);

    // The time is added last in the condition, so it counts only while a dialog is open and an own
    // answer is set. With frames of 0.4 seconds the sum goes 0.4, 0.8, 1.2, and the third frame
    // answers.
    if (state.dialog && state.ownAnswer && (state.dialogSeconds += realSeconds) >= 1) AnswerDialog(*state.ownAnswer);
}

// Drops handlers, waiting answers and settings too, so references from On or OnDialog must not be
// used afterwards. The orders file stays, and the next Open can read it.
void StoreService::Reset() { StoreServiceState::Slot().reset(); }

}  // namespace engine
