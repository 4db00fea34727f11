/*
 * Passes the game's calls on to the single `IAPManager` and answers questions about its products.
 * Simple product values go through `AskProduct`, which gives a neutral answer while the store is
 * not connected. The subscription functions build on `GetSubscriptionInfo` and so inherit that
 * test. The price segment functions look the product up through `SegmentedProduct`. `Initialize`
 * must therefore come first, and the answers mean something only after the connection.
 */
#include "services/iap/Api.h"

#include <charconv>
#include <cmath>

#include "services/iap/IAPManager.h"

namespace Corvale::IAP {

using Internal::IAPManager;

void API::AddOnProductsReadyCallback(Callback<> callback) { IAPManager::Get().OnProductsReady.Add(callback); }
void API::RemoveOnProductsReadyCallback(Callback<> callback) { IAPManager::Get().OnProductsReady.Remove(callback); }
void API::AddOnPurchasesReadyCallback(Callback<> callback) { IAPManager::Get().OnPurchasesReady.Add(callback); }
void API::RemoveOnPurchasesReadyCallback(Callback<> callback) { IAPManager::Get().OnPurchasesReady.Remove(callback); }
void API::AddOnIapReadyCallback(Callback<> callback) { IAPManager::Get().OnIapReady.Add(callback); }
void API::RemoveOnIapReadyCallback(Callback<> callback) { IAPManager::Get().OnIapReady.Remove(callback); }
void API::AddOnEntitlementsUpdatedCallback(Callback<StoreProduct&> callback) {
    IAPManager::Get().OnEntitlementsUpdated.Add(callback);
}
void API::RemoveOnEntitlementsUpdatedCallback(Callback<StoreProduct&> callback) {
    IAPManager::Get().OnEntitlementsUpdated.Remove(callback);
}

void API::SetDelivery(IPurchaseDelivery* delivery) {
    // The pointer is stored as it is and not owned: the delivery object must live until another
    // one or null is set. It is stored before the waiting orders are handed out, which happens
    // within this call.
    IAPManager::Get().delivery = delivery;
    if (delivery) IAPManager::Get().DeliverWaitingOrders();
}

void API::Initialize() {
    IAPManager::Get().OnInitComplete = {};
    IAPManager::Get().Initialize({});
}
void API::Initialize(InitCallback complete) {
    // Stored first, so that the callback is in place even if the initialization ends within the
    // next call.
    IAPManager::Get().OnInitComplete = complete;
    IAPManager::Get().Initialize({});
}
void API::Initialize(InitProductsCallback complete) { IAPManager::Get().Initialize(complete); }
bool API::IsInitialized() { return IAPManager::Get().IsConnected(); }

void API::BuyProduct(ShopProductNames product, PurchaseCallback complete) {
    IAPManager::Get().BuyProduct(product, complete);
}
void API::RestorePurchases(PurchaseCallback complete) { IAPManager::Get().RestorePurchases(complete); }
void API::RestorePurchases(PurchaseCallback complete, Callback<> restoreDone) {
    IAPManager::Get().RestoreDone = restoreDone;
    IAPManager::Get().RestorePurchases(complete);
}

/// Asks a product. Returns `neutral` and logs an error while the store is not connected.
template <class Answer, class Question>
static Answer AskProduct(ShopProductNames name, Answer neutral, const Question& question) {
    // `question` is not called without a connection, so no product is looked up then. `Answer` is
    // deduced from `neutral` alone, which is why callers pass `std::string("-")` and not a bare
    // literal.
    if (API::IsInitialized()) return question(IAPManager::Get().Find(name));
    Log::Error("Not Initialized -> Call Corvale.IAP.API.Initialize() before anything else");
    return neutral;
}

ProductType API::GetProductType(ShopProductNames name) {
    // Consumable is also the neutral answer, so callers who must tell the two apart need to ask
    // `IsInitialized` first.
    return AskProduct(name, ProductType::Consumable, [](const StoreProduct& product) { return product.productType; });
}
std::string API::GetStoreID(ShopProductNames name) {
    return AskProduct(name, std::string(), [](const StoreProduct& product) { return product.GetStoreID(); });
}
std::string API::GetReceipt(ShopProductNames name) {
    return AskProduct(name, std::string(), [](const StoreProduct& product) { return product.receipt; });
}
int API::GetValue(ShopProductNames name) {
    return AskProduct(name, 0, [](const StoreProduct& product) { return product.value; });
}
std::string API::GetLocalizedPriceString(ShopProductNames name) {
    // Catches a connected store with an empty product list before a product is looked up. Without
    // a connection this test is passed over, and `AskProduct` logs its own error.
    if (IsInitialized() && !IAPManager::Get().HasProducts()) {
        Log::Error("No products defined");
        return "-";
    }
    return AskProduct(name, std::string("-"), [](const StoreProduct& product) { return product.localizedPriceString; });
}
double API::GetPrice(ShopProductNames name) {
    return AskProduct(name, 0.0, [](const StoreProduct& product) { return product.price; });
}
std::string API::GetIsoCurrencyCode(ShopProductNames name) {
    return AskProduct(name, std::string("-"), [](const StoreProduct& product) { return product.isoCurrencyCode; });
}
std::string API::GetLocalizedDescription(ShopProductNames name) {
    return AskProduct(name, std::string("-"), [](const StoreProduct& product) { return product.localizedDescription; });
}
std::string API::GetLocalizedTitle(ShopProductNames name) {
    return AskProduct(name, std::string("-"), [](const StoreProduct& product) { return product.localizedTitle; });
}
bool API::IsActive(ShopProductNames name) {
    return AskProduct(name, false, [](const StoreProduct& product) { return product.IsActive(); });
}

// ---- subscriptions ----

const SubscriptionRecord* API::GetSubscriptionInfo(ShopProductNames name) {
    // The cast gives `AskProduct` the pointer type to deduce. The result points into the manager's
    // own product, so use it at once and do not keep it. Null means no connection or no
    // subscription record.
    return AskProduct(name, static_cast<const SubscriptionRecord*>(nullptr), [](const StoreProduct& product) {
        return product.subscriptionInfo ? &*product.subscriptionInfo : nullptr;
    });
}

static StoreAnswer YesOrNo(bool yes) { return yes ? StoreAnswer::True : StoreAnswer::False; }

StoreAnswer API::IsSubscribed(ShopProductNames name) {
    const SubscriptionRecord* record = GetSubscriptionInfo(name);
    return YesOrNo(record && record->IsSubscribed());
}
StoreAnswer API::IsExpired(ShopProductNames name) {
    const SubscriptionRecord* record = GetSubscriptionInfo(name);
    // Not the opposite of `IsSubscribed`: for a product without a record, both answer False.
    return YesOrNo(record && !record->IsSubscribed());
}

/// A value of the subscription's record, or a default value when there is none.
template <class Value> static Value AskRecord(ShopProductNames name, Value SubscriptionRecord::*field) {
    const SubscriptionRecord* record = API::GetSubscriptionInfo(name);
    // `Value()` is false, zero or empty. Without a record, `IsCancelled` thus gets false and
    // answers False, just as for a subscription that was not cancelled.
    return record ? record->*field : Value();
}
StoreAnswer API::IsCancelled(ShopProductNames name) {
    return YesOrNo(AskRecord(name, &SubscriptionRecord::isCancelled));
}
StoreAnswer API::IsAutoRenewing(ShopProductNames name) {
    return YesOrNo(AskRecord(name, &SubscriptionRecord::isRenewing));
}
StoreAnswer API::IsFreeTrial(ShopProductNames name) {
    return YesOrNo(AskRecord(name, &SubscriptionRecord::isFreeTrial));
}
StoreAnswer API::IsIntroductoryPricePeriod(ShopProductNames name) {
    return YesOrNo(AskRecord(name, &SubscriptionRecord::isIntroductory));
}
DateTime API::GetCancelDate(ShopProductNames name) { return AskRecord(name, &SubscriptionRecord::cancelled); }
TimeSpan API::GetFreeTrialPeriod(ShopProductNames name) { return AskRecord(name, &SubscriptionRecord::freeTrial); }
TimeSpan API::GetIntroductoryPricePeriod(ShopProductNames name) {
    return AskRecord(name, &SubscriptionRecord::introductoryPeriod);
}
std::string API::GetIntroductoryPrice(ShopProductNames name) {
    return AskRecord(name, &SubscriptionRecord::introductoryPrice);
}
int64_t API::GetIntroductoryPricePeriodCycles(ShopProductNames name) {
    return AskRecord(name, &SubscriptionRecord::introductoryCycles);
}

DateTime API::GetPurchaseDate(ShopProductNames name) { return AskRecord(name, &SubscriptionRecord::purchased); }
DateTime API::GetExpireDate(ShopProductNames name) { return AskRecord(name, &SubscriptionRecord::expires); }
TimeSpan API::GetRemainingTime(ShopProductNames name) {
    const SubscriptionRecord* record = GetSubscriptionInfo(name);
    // A subscription that is no longer active gives zero, not a negative time.
    return record && record->IsSubscribed() ? record->expires - Calendar::UtcNow() : TimeSpan();
}
TimeSpan API::GetSubscriptionPeriod(ShopProductNames name) {
    const SubscriptionRecord* record = GetSubscriptionInfo(name);
    return record ? record->expires - record->purchased : TimeSpan();
}

// Tries the name first, then a number, and falls back to `TicketsPack1`. The number must fill the
// whole trimmed text: " 12 " gives the value 12, but "12a" leaves a rest and falls back, as do an
// empty text and a number too large for an int. The number is not compared with the names that
// exist.
ShopProductNames API::ConvertNameToShopProduct(const std::string& name) {
    const std::string trimmed = Trim(name);
    if (const auto named = EnumValue<ShopProductNames>(trimmed)) return *named;
    int number = 0;
    const char* end = trimmed.data() + trimmed.size();
    const auto [rest, fault] = std::from_chars(trimmed.data(), end, number);
    return fault == std::errc() && rest == end ? ShopProductNames(number) : ShopProductNames::TicketsPack1;
}

// ---- price segments ----

static StoreProduct& SegmentedProduct(ShopProductNames name) {
    StoreProduct& product = IAPManager::Get().Find(name);
    // The error does not stop the caller: the product is returned in either case.
    if (!product.isSegmented) Log::Error(Format("Product {0} is not segmented", EnumName(name)));
    return product;
}
static bool HasSegment(const StoreProduct& product, ShopProductNames name, int index) {
    // With three segments, index 2 passes, while 3 is logged and refused.
    if (index < int(product.segments.size())) return true;
    Log::Error(Format("{0} does not contain {1} segment", EnumName(name), index));
    return false;
}

bool API::IsSegmented(ShopProductNames name) {
    return AskProduct(name, false, [](const StoreProduct& product) { return product.isSegmented; });
}
int API::GetSegmentsCount(ShopProductNames name) {
    // Asking `IsSegmented` first gives 0 for an ordinary product without the error that
    // `SegmentedProduct` would log.
    return IsSegmented(name) ? int(SegmentedProduct(name).segments.size()) : 0;
}
int API::GetCurrentSegmentIndex(ShopProductNames name) { return SegmentedProduct(name).CurrentSegment; }
void API::SetSegment(ShopProductNames name, int index) {
    StoreProduct& product = SegmentedProduct(name);
    if (HasSegment(product, name, index)) product.SetSegment(index);
}
void API::SetNextSegment(ShopProductNames name) {
    StoreProduct& product = SegmentedProduct(name);
    product.SetSegment(product.CurrentSegment + 1);
}
int API::GetDiscount(ShopProductNames name) { return GetSegmentDiscount(name, GetCurrentSegmentIndex(name)); }
int API::GetSegmentDiscount(ShopProductNames name, int index) {
    // `at` throws when the product has no discount at this index; unlike in `SetSegment`, nothing
    // is logged first.
    return SegmentedProduct(name).discounts.at(size_t(index));
}
double API::GetOriginalPrice(ShopProductNames name) {
    return GetSegmentOriginalPrice(name, GetCurrentSegmentIndex(name));
}
double API::GetSegmentOriginalPrice(ShopProductNames name, int index) {
    const StoreProduct& product = SegmentedProduct(name);
    return OriginalPrice(product.price, product.discounts.at(size_t(index)), product.isoCurrencyCode);
}
const StoreProduct::Segment* API::GetProductSegment(ShopProductNames name, int index) {
    const StoreProduct& product = SegmentedProduct(name);
    return HasSegment(product, name, index) ? &product.segments.at(size_t(index)) : nullptr;
}

double OriginalPrice(double price, int discountPercent, const std::string& isoCurrencyCode) {
    // Undoes the discount and rounds to steps of 0.05. For 6.99 at 30 percent: 6.99 / 0.7 is
    // 9.986, times 20 is 199.71, rounded 200, which is 10.00. The discount must stay below 100,
    // because 100 makes the divisor zero.
    const double twentieths = std::round(price / ((100 - discountPercent) * 0.01) * 20);
    const bool isWhole = isoCurrencyCode == "RUB" || isoCurrencyCode == "BYN" || isoCurrencyCode == "KZT";
    // Prices in these three currencies end up without decimals. For 699 RUB at 30 percent, the
    // step above gives 19971 twentieths, or 998.55, which becomes 999. Exactly 998.5 would become
    // 998.
    const double decimals = isWhole ? 1 : 100;
    return std::nearbyint(twentieths / 20 * decimals) / decimals;  // rounds halves to the even neighbour
}

void API::RestoreYookassaPendingPayments(Callback<>) {
    // Loads the asset within the condition; the null test must come before `debug` is read.
    if (const Ref<IAPData> data = Assets::Load<IAPData>(IAPData::AssetName); data && data->debug)
        Log::Error("No yookassa supported");
}

}  // namespace Corvale::IAP
