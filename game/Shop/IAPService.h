#pragma once
// Where the game buys. Products register themselves with their scene, see ItemsHandler.

#include "game/Shop/IAPController.h"

struct IAPService {
    static constexpr const char* NO_PRICE = "-";

    /// Once, when the program starts.
    static void Initialize();
    static void InitializeAPI();

    /// Opens the store's question, unless another purchase is under way.
    static void InitiatePurchase(Ref<IProduct> product);
    static void InitiatePurchase(Corvale::IAP::ShopProductNames name);
    static void RestorePurchases();
    /// For what a purchase brings: the window that it was begun in. Null when the player has gone on meanwhile, as with
    /// what is paid later.
    static Ref<View> Seller() { return controller ? controller->Seller() : nullptr; }
    /// As a scene does, without asking what of it is owned.
    static void AddProducts(const std::vector<Ref<IProduct>>& products);

    /// Since when it is known what is sold, and what the player owns.
    static bool HasOpened() { return controller && controller->WasInitialized(); }
    /// Registered, and the shop is open.
    static bool IsProductValid(Corvale::IAP::ShopProductNames name);
    static std::string GetProductPrice(Corvale::IAP::ShopProductNames name);
    /// Owned now; never true of what is used up.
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
