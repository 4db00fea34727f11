#pragma once
#include <map>

#include "game/Shop/ItemsHandler.h"
#include "game/Views/View.h"

/// Knows the products of the loaded scenes and lets only one purchase run at a time. Makes sure that the player gets
/// what was paid for: at once, or as soon as a scene with that product is loaded.
class IAPController final : public Object, public Corvale::IAP::IPurchaseDelivery {
public:
    using Name = Corvale::IAP::ShopProductNames;
    using Status = Corvale::IAP::IAPOperationStatus;
    using StoreProduct = Corvale::IAP::StoreProduct;

    /// Called once, when the connection to the store is there.
    void OnInitialized();
    /// Prices are unknown until the connection is back. Then the store is asked again what the player owns.
    void OnConnectionLost();
    bool WasInitialized() const { return wasInitialized; }

    // ---- registration; a later product replaces one of the same name ----
    void AddNewelyLoadedProducts(const std::vector<Ref<IProduct>>& newProducts);
    void AddNewelyLoadedChanges(const std::vector<Ref<SegmentChanger>>& newChangers);
    /// Calls `OnRestored` for those products that the player owns.
    void CheckProductsReceipts(const std::vector<Ref<IProduct>>& ofThese);
    /// Null when no product of that name is registered, or its scene was unloaded.
    Ref<IProduct> Find(Name name) const;
    bool IsProductValid(Name name) const;

    // ---- buying; throws for a product that no scene has registered ----
    void InitiatePurchase(Ref<IProduct> product);
    void InitiatePurchase(Name name);
    void RestorePurchases();
    /// See IAPService.
    Ref<View> Seller() const;

    // ---- payments that the store confirms outside of a purchase ----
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
    Name lastName{};  // name of the product that is being bought
    Ref<View> begunIn;
    Ref<View> seller;  // the same as `begunIn`, but only while the store's answer is handled
    bool isPurchaseInProgress = false, wasInitialized = false;
    bool isOwnershipUnknown = false;  // the connection was lost before products could ask what is owned
};
