#pragma once
// The functions with which the game buys. Products are registered with their scene, see `ItemsHandler`.

#include "game/Shop/IAPController.h"

struct IAPService {
    static constexpr const char* NO_PRICE = "-";

    /// Called once when the program starts.
    static void Initialize();
    static void InitializeAPI();

    /// Lets the store ask the player to pay, unless another purchase is running.
    static void InitiatePurchase(Ref<IProduct> product);
    static void InitiatePurchase(Corvale::IAP::ShopProductNames name);
    static void RestorePurchases();
    /// To be used while goods are given: the window in which the purchase began. Null when the player has left it, or
    /// when the payment was confirmed later.
    static Ref<View> Seller() { return controller ? controller->Seller() : nullptr; }
    /// Registers products as a scene does, but does not ask which of them are owned.
    static void AddProducts(const std::vector<Ref<IProduct>>& products);

    /// Whether there was a connection to the store, so that prices and owned products are known.
    static bool HasOpened() { return controller && controller->WasInitialized(); }
    /// Whether the product is registered and the store is connected.
    static bool IsProductValid(Corvale::IAP::ShopProductNames name);
    static std::string GetProductPrice(Corvale::IAP::ShopProductNames name);
    /// Whether the player owns it now. Never true of consumables.
    static bool WasPurchased(Corvale::IAP::ShopProductNames name);
    /// Null, with an error, when the name is not registered.
    template <class T> static Ref<T> GetProduct(Corvale::IAP::ShopProductNames name) {
        if (!controller) return nullptr;
        const Ref<IProduct> product = controller->Find(name);
        if (!product) Log::Error(Format("Not found IAP {0}!", EnumName(name)));
        return dynamic_cast<T*>(product.Get());
    }

private:
    static void OnInitializationCallback(Corvale::IAP::IAPOperationStatus status, const std::string& message);
    static void OnSceneLoaded(Scene& scene);

    static inline std::unique_ptr<IAPController> controller;
};
