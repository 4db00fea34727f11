#pragma once
#include <map>

#include "game/Shop/ItemsHandler.h"
#include "game/Views/View.h"

/// Knows the products of the loaded scenes, lets one purchase run at a time, and sees that what was paid for is given:
/// at once, or as soon as there is a product that can give it.
class IAPController final : public Object, public Corvale::IAP::IPurchaseDelivery {
public:
    using Name = Corvale::IAP::ShopProductNames;
    using Status = Corvale::IAP::IAPOperationStatus;
    using StoreProduct = Corvale::IAP::StoreProduct;

    /// Once, when the shop has opened.
    void OnInitialized();
    /// Prices are unknown, and what is owned is asked anew, until it is back.
    void OnConnectionLost();
    bool WasInitialized() const { return wasInitialized; }

    // ---- registration; the last one of a name wins ----
    void AddNewelyLoadedProducts(const std::vector<Ref<IProduct>>& newProducts);
    void AddNewelyLoadedChanges(const std::vector<Ref<SegmentChanger>>& newChangers);
    /// Gives again what the player owns.
    void CheckProductsReceipts(const std::vector<Ref<IProduct>>& ofThese);
    /// Null when the name is not registered, or its scene is gone.
    Ref<IProduct> Find(Name name) const;
    bool IsProductValid(Name name) const;

    // ---- buying; throws for a product that no scene has registered ----
    void InitiatePurchase(Ref<IProduct> product);
    void InitiatePurchase(Name name);
    void RestorePurchases();
    /// See IAPService.
    Ref<View> Seller() const;

    // ---- what was paid while nobody waited for it ----
    void DeliverClaim(StoreProduct& storeProduct) override;
    void SaveDelivered() override;

private:
    Ref<IProduct> ToBuy(Name name) const;
    void ProvidePurchaseInitiation(Ref<IProduct> product);
    void ProcessPurchasingResult(Status status, const std::string& message, StoreProduct* storeProduct);
    void OnPurchaseSuccided(StoreProduct& storeProduct);
    void OnPurchaseFailed(const std::string& message, StoreProduct* storeProduct);
    void ProductRestored(Status status, const std::string& message, StoreProduct* storeProduct);
    void Give(Ref<IProduct> product);
    void GiveWaitingGoods();
    void PurchasesSettled();

    std::map<Name, Ref<IProduct>> products;
    std::map<Name, Ref<SegmentChanger>> changers;
    Name lastName{};  // of the purchase under way
    Ref<View> begunIn;
    Ref<View> seller;  // the same, while the answer is dealt with
    bool isPurchaseInProgress = false, wasInitialized = false;
    bool isOwnershipUnknown = false;  // the connection was lost before products could ask
};
