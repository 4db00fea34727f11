#include "game/Shop/IAP.h"

#include "engine/platform/Translations.h"
#include "game/Common/Utils.h"
#include "game/Shop/IAPService.h"
#include "game/Sound/SoundManager.h"
#include "services/master/analytics/Analytics.h"

using Corvale::IAP::API;

REGISTER(IAP)

Corvale::IAP::ProductType IAP::ProductType() const { return API::GetProductType(iapProductName); }

/// The store answers late, or not at all when the player is offline: until then holds what was owned last time.
void IAP::OnCreated() {
    isBought = OwnedFlag().Get();
    if (isBought) Guarded(this, "owned product", [this] { Keep(); });
}

void IAP::Init() {
    // Without a connection nobody knows: the next one asks again.
    if (API::IsInitialized() && OwnedFlag().Get() && !IAPService::WasPurchased(iapProductName)) {
        OwnedFlag().Delete();
        isBought = false;
        TakeBack();
    }
    InternalInit();
    RefreshPrice();
}

void IAP::RefreshPrice() {
    if (IAPService::GetProductPrice(iapProductName) == IAPService::NO_PRICE) return OnSetDefaultPrice();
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

/// A fault that left this would say that nothing was given, and the goods would come again on top. So whatever may fail
/// comes after them.
void IAP::Give() {
    const bool isForGood = ProductType() != Corvale::IAP::ProductType::Consumable;
    const bool isNew = !isForGood || !IsClaimed();
    if (isNew) GiveOnce();
    if (isNew && isForGood) Claim();
    Guarded(this, "owned product", [this] { Keep(); });
    Guarded(this, "news of a purchase", [&] { Announce(isNew); });
}

/// The flag first: related products may name each other.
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
