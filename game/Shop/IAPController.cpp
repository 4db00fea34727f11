#include "game/Shop/IAPController.h"

#include <algorithm>

#include "engine/platform/Preferences.h"
#include "game/Saving/SaveHolder.h"
#include "game/Shop/IAPEvents.h"
#include "game/Shop/IAPService.h"
#include "game/Views/UIManager.h"
#include "services/ad-break/AdBreak.h"

using Corvale::AdBreak::AdBreak;
using Corvale::IAP::API;

/// Key for the names of products that were paid for but could not be given yet, one per line.
static constexpr const char* WAITING_GOODS_KEY = "IapWaitingGoods";

static std::vector<std::string> WaitingGoods() {
    std::vector<std::string> names = Split(Preferences::GetString(WAITING_GOODS_KEY), '\n');
    std::erase(names, "");
    return names;
}
static void SetWaitingGoods(const std::vector<std::string>& names) {
    Preferences::SetString(WAITING_GOODS_KEY, Join(names, "\n"));
}

/// Calls a product's function. An exception in one product must not keep the others from working.
template <class Registered, class Action> static void TellGuarded(const Registered& product, const Action& action) {
    Guarded(ObjectOf(product.Get()), "shop", [&] { action(*product); });
}

// ---- registration ----

void IAPController::OnInitialized() {
    wasInitialized = true;
    std::vector<Ref<IProduct>> all;
    for (const auto& [name, product] : products)
        if (product) all.push_back(product);
    for (const Ref<IProduct>& product : all)
        TellGuarded(product, [](IProduct& one) { one.OnApiInitializationSuccess(); });
    for (const auto& [name, changer] : changers)
        if (changer) TellGuarded(changer, [](SegmentChanger& one) { one.Init(); });
    CheckProductsReceipts(all);
    const Callback<> settled(this, &IAPController::PurchasesSettled);
    API::RemoveOnPurchasesReadyCallback(settled);
    API::AddOnPurchasesReadyCallback(settled);
}

void IAPController::OnConnectionLost() {
    isOwnershipUnknown = wasInitialized;
    for (const auto& [name, product] : std::map(products))
        if (product) TellGuarded(product, [](IProduct& one) { one.OnApiInitializationFailure(); });
}

/// Catches up, after a new connection, with what an interrupted one has left undone: asks what is owned and gives
/// waiting goods.
void IAPController::PurchasesSettled() {
    if (API::IsInitialized() && std::exchange(isOwnershipUnknown, false)) return OnInitialized();
    GiveWaitingGoods();
}

void IAPController::AddNewelyLoadedProducts(const std::vector<Ref<IProduct>>& newProducts) {
    for (const Ref<IProduct>& product : newProducts) {
        products[product->IapProductName()] = product;
        TellGuarded(product, [&](IProduct& one) {
            wasInitialized ? one.OnApiInitializationSuccess() : one.OnApiInitializationFailure();
        });
    }
}

void IAPController::AddNewelyLoadedChanges(const std::vector<Ref<SegmentChanger>>& newChangers) {
    for (const Ref<SegmentChanger>& changer : newChangers) {
        changers[changer->IapProductName()] = changer;
        if (wasInitialized) TellGuarded(changer, [](SegmentChanger& one) { one.Init(); });
    }
}

void IAPController::CheckProductsReceipts(const std::vector<Ref<IProduct>>& ofThese) {
    if (!wasInitialized) return;
    if (!API::IsInitialized()) isOwnershipUnknown = true;
    for (const Ref<IProduct>& product : ofThese)
        TellGuarded(product, [&](IProduct& one) {
            if (!IAPService::WasPurchased(one.IapProductName())) return;
            IAPEvents::CallPurchaseRestored(product);
            one.OnRestored();
        });
    GiveWaitingGoods();
}

Ref<IProduct> IAPController::Find(Name name) const {
    const auto found = products.find(name);
    return found == products.end() ? nullptr : found->second;
}

bool IAPController::IsProductValid(Name name) const { return Find(name) && API::IsInitialized(); }

// ---- buying ----

Ref<IProduct> IAPController::ToBuy(Name name) const {
    if (const Ref<IProduct> product = Find(name)) return product;
    throw std::invalid_argument("Unable to buy product. Probably is not added to IAPController");
}

void IAPController::InitiatePurchase(Ref<IProduct> product) {
    if (isPurchaseInProgress) return;
    const Ref<IProduct> registered = ToBuy(product->IapProductName());
    IAPEvents::CallNewPurchaseInitiated(product);
    ProvidePurchaseInitiation(registered);
}

void IAPController::InitiatePurchase(Name name) {
    if (!isPurchaseInProgress) ProvidePurchaseInitiation(ToBuy(name));
}

void IAPController::ProvidePurchaseInitiation(Ref<IProduct> product) {
    isPurchaseInProgress = true;  // set before the call, because the store may answer at once
    lastName = product->IapProductName();
    begunIn = UIManager::Instance()->CurrentView();
    API::BuyProduct(lastName, {this, &IAPController::ProcessPurchasingResult});
}

void IAPController::ProcessPurchasingResult(Status status, const std::string& message, StoreProduct* storeProduct) {
    isPurchaseInProgress = false;
    seller = std::exchange(begunIn, nullptr);
    const struct Forget {
        Ref<View>& view;
        ~Forget() { view = nullptr; }
    } atTheEnd{seller};  // a destructor, so that `seller` is also reset when an exception is thrown
    status == Status::Success ? OnPurchaseSuccided(*storeProduct) : OnPurchaseFailed(message, storeProduct);
}

Ref<View> IAPController::Seller() const { return seller == UIManager::Instance()->CurrentView() ? seller : nullptr; }

void IAPController::OnPurchaseSuccided(StoreProduct& storeProduct) {
    if (const Ref<IProduct> product = Find(lastName)) return Give(product);
    Log::Warning(Format("Unable to find {0} product when process finished purchase", EnumName(lastName)));
    DeliverClaim(storeProduct);
}

void IAPController::OnPurchaseFailed(const std::string& message, StoreProduct* storeProduct) {
    Log::Warning("Purchase failed:" + message);
    if (!storeProduct) return;
    const Name name = API::ConvertNameToShopProduct(storeProduct->productName);
    const Ref<IProduct> product = Find(name);
    if (!product)
        return Log::Warning(Format("Unable to find {0} product when process failed purchase", EnumName(name)));
    IAPEvents::CallPurchaseFailed(product);
    product->OnPurchasingFailed();
}

void IAPController::RestorePurchases() {
    if (wasInitialized) API::RestorePurchases({this, &IAPController::ProductRestored});
}

void IAPController::ProductRestored(Status status, const std::string&, StoreProduct* storeProduct) {
    if (status == Status::Fail) return;
    const Name name = API::ConvertNameToShopProduct(storeProduct->productName);
    if (const Ref<IProduct> product = Find(name)) return CheckProductsReceipts({product});
    Log::Warning(Format("Unable to find {0} product when restoring purchases", EnumName(name)));
}

// ---- giving ----

void IAPController::Give(Ref<IProduct> product) {
    IAPEvents::CallCompletePurchase(product);
    product->OnPurchased();
    // Guarded, because an exception from here on would mean that the goods are given again.
    Guarded(this, "advert break after a purchase", [] {
        if (AdBreak::IsInitialized()) AdBreak::RestartTimers();
    });
}

void IAPController::DeliverClaim(StoreProduct& storeProduct) {
    if (const Ref<IProduct> product = Find(API::ConvertNameToShopProduct(storeProduct.productName)))
        return Give(product);
    // A product that is owned for good is given as soon as it registers. Consumables and subscriptions would be lost,
    // so they are noted down.
    if (storeProduct.productType == Corvale::IAP::ProductType::NonConsumable) return;
    std::vector<std::string> waiting = WaitingGoods();
    waiting.push_back(storeProduct.productName);
    SetWaitingGoods(waiting);
}

void IAPController::SaveDelivered() {
    if (const auto save = SaveHolder::SaveService())
        save->Save(true);
    else
        Preferences::Commit();
}

void IAPController::GiveWaitingGoods() {
    if (!API::IsInitialized()) return;  // only the store knows how much a pack contains
    for (const std::string& name : WaitingGoods()) {
        const Ref<IProduct> product = Find(API::ConvertNameToShopProduct(name));
        if (!product) continue;
        // The name is removed from the list first, so that the goods and the shorter list are saved together.
        const std::vector<std::string> waiting = WaitingGoods();
        std::vector<std::string> others = waiting;
        others.erase(std::find(others.begin(), others.end(), name));
        SetWaitingGoods(others);
        if (!Guarded(this, "waiting goods", [&] { Give(product); })) SetWaitingGoods(waiting);
        SaveDelivered();
    }
}
