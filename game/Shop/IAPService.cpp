/*
 * Connects the store, the loaded scenes and the controller that holds the state of the shop. The
 * load hook creates the controller and starts the connection; the store's answer goes to the
 * controller first and then to the listeners of IAPEvents. Loaded scenes hand over their products,
 * and the remaining calls are passed to the controller or answered from the API.
 */
#include "game/Shop/IAPService.h"

#include "game/Shop/IAPEvents.h"

using Corvale::IAP::API;
using Corvale::IAP::IAPOperationStatus;
using Corvale::IAP::ShopProductNames;

REGISTER(SegmentChanger)
REGISTER(IAPItemsHandler)

void IAPService::Initialize() {
    Scenes::OnLoaded().RemoveAll(&IAPService::OnSceneLoaded);
    Scenes::OnLoaded().Add(&IAPService::OnSceneLoaded);
    // Has to exist before the store is asked, because the answer is handled without a null check.
    controller = std::make_unique<IAPController>();
    API::SetDelivery(controller.get());
    InitializeAPI();
}

void IAPService::InitializeAPI() {
    if (API::IsInitialized()) Log::Warning("IAP is already initialized");
    API::Initialize(Corvale::IAP::InitCallback(&IAPService::OnInitializationCallback));
}

void IAPService::OnInitializationCallback(IAPOperationStatus status, const std::string&) {
    if (status == IAPOperationStatus::Fail) {
        controller->OnConnectionLost();
        return IAPEvents::CallInitializeFailure();
    }
    // Products refresh their prices and owned ones are restored before listeners hear of the
    // connection.
    controller->OnInitialized();
    IAPEvents::CallApiInitializeSuccess();
}

void IAPService::OnSceneLoaded(Scene& scene) {
    for (Entity* root : scene.Roots()) {
        const Ref<ItemsHandler> shop = root->GetInChildren<ItemsHandler>(true);
        if (!shop) continue;
        const std::vector<Ref<IProduct>> products = shop->GetProducts();
        controller->AddNewelyLoadedProducts(products);
        controller->AddNewelyLoadedChanges(shop->GetSegmentChangers());
        // Comes after the registration, because it also gives waiting goods, and those are looked
        // up among the registered products.
        controller->CheckProductsReceipts(products);
        // Only the first root with an ItemsHandler counts.
        return;
    }
}

void IAPService::InitiatePurchase(Ref<IProduct> product) {
    if (controller) controller->InitiatePurchase(product);
}
void IAPService::InitiatePurchase(ShopProductNames name) {
    if (controller) controller->InitiatePurchase(name);
}
void IAPService::RestorePurchases() {
    if (controller) controller->RestorePurchases();
}
void IAPService::AddProducts(const std::vector<Ref<IProduct>>& products) {
    if (controller) controller->AddNewelyLoadedProducts(products);
}
bool IAPService::IsProductValid(ShopProductNames name) { return controller && controller->IsProductValid(name); }

std::string IAPService::GetProductPrice(ShopProductNames name) {
    return API::IsInitialized() ? API::GetLocalizedPriceString(name) : NO_PRICE;
}

bool IAPService::WasPurchased(ShopProductNames name) {
    // False means unknown here, not unowned, which is why IAP::Init checks the connection itself
    // before it takes a product back.
    if (!API::IsInitialized()) return false;
    switch (API::GetProductType(name)) {
        case Corvale::IAP::ProductType::Consumable: return false;
        case Corvale::IAP::ProductType::NonConsumable: return API::IsActive(name);
        // An answer other than True counts as not owned.
        case Corvale::IAP::ProductType::Subscription: return API::IsSubscribed(name) == Corvale::IAP::StoreAnswer::True;
    }
    throw std::logic_error("not a kind of product");
}

namespace Game::Iap {

struct Startup {
    static void OnLoad() { IAPService::Initialize(); }
};
LOAD_HOOK(35, Startup::OnLoad)  // after the services that it stands on

}  // namespace Game::Iap
