#include "game/Shop/IAP.h"

#include "engine/platform/Translations.h"
#include "game/Common/Utils.h"
#include "game/Shop/IAPService.h"
#include "game/Sound/SoundManager.h"
#include "services/master/analytics/Analytics.h"

using Corvale::IAP::API;

REGISTER(IAP)

Corvale::IAP::ProductType IAP::ProductType() const { return API::GetProductType(iapProductName); }

/// The store may answer late, or not at all when the player is offline. Until then the player owns what was owned last
/// time.
void IAP::OnCreated() {
    isBought = OwnedFlag().Get();
    if (isBought) Guarded(this, "owned product", [this] { Keep(); });
}

void IAP::Init() {
    // Without a connection this cannot be checked. It is checked again with the next connection.
    if (API::IsInitialized() && OwnedFlag().Get() && !IAPService::WasPurchased(iapProductName)) {
        OwnedFlag().Delete();
        isBought = false;
        TakeBack();
    }
    InternalInit();
    RefreshPrice();
}

std::string IAP::Price() const {
    const std::string price = IAPService::GetProductPrice(iapProductName);
    return price == IAPService::NO_PRICE ? "" : price;
}

void IAP::RefreshPrice() {
    if (Price().empty()) return OnSetDefaultPrice();
    OnSetPrice(iapProductName);
    OnPriceLoaded();
}

void IAP::Buy() {
    SoundManager::Instance()->PlayUiSound(AudioClipID::button);
    IAPService::InitiatePurchase(Ref<IProduct>(this));
}

void IAP::Buyed() {
    if (ProductType() == Corvale::IAP::ProductType::NonConsumable) {
        isBought = true;
        OwnedFlag().Set(true);
    }
    Give();
    MyDebug::Log("[IAPS] Buyed " + Name(), this);
    onPurchased.RaiseGuarded();
}

/// If an exception left this function, the shop would think that nothing was given and give the goods again. So
/// everything that may fail comes after the goods and is guarded.
void IAP::Give() {
    const bool isForGood = ProductType() != Corvale::IAP::ProductType::Consumable;
    const bool isNew = !isForGood || !IsClaimed();
    if (isNew) GiveOnce();
    if (isNew && isForGood) Claim();
    Guarded(this, "owned product", [this] { Keep(); });
    Guarded(this, "news of a purchase", [&] { Announce(isNew); });
}

/// Sets the flag before it claims related products, because these may refer back to this one.
void IAP::Claim() {
    if (IsClaimed()) return;
    ClaimedFlag().Set(1);
    for (const Ref<IAP>& related : relatedPurchases)
        if (related) related->Claim();
    OnClaimed.RaiseGuarded();
}

CardFace IAP::Face() const {
    return {icon,
            Translations::Get("store/" + API::GetStoreID(iapProductName), API::GetLocalizedTitle(iapProductName))};
}

void IAP::ReportOffer(const std::string& placement, const std::string& what) {
    using namespace Corvale::Master;
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "offer_show", {{placement, what}});
}
