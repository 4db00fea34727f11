#include "game/Shop/Products.h"

#include "game/Adverts/NoAdsReason.h"
#include "game/Devices/AutomatedDevice.h"
#include "game/Economy/WalletsManager.h"
#include "game/Shop/IAPService.h"
#include "game/Shop/IapShop.h"
#include "game/Views/UIManager.h"
#include "services/iap/StoreProduct.h"
#include "services/master/ads/Ads.h"

using Corvale::Master::Ads;

REGISTER(IapHearts, IapCardConnection)
REGISTER(IapTickets, IapCardConnection)
REGISTER(IapAutoDevice, IapCardConnection)
REGISTER(IapGiveAwayKitten, IapCardConnection)
REGISTER(IapNoAds, IapCardConnection)
REGISTER(IAPNoAds)

int IapPack::BoughtCount() const {
    return Assets::Load<Corvale::IAP::IAPData>(Corvale::IAP::IAPData::AssetName)->Find(iapProductName).value;
}

void IapPack::OnCreated() {
    IapCardConnection::OnCreated();
    if (const Ref<ShopItemCard> card = ItemCard()) card->ShowAmount(term, BoughtCount());
}

/// The hearts are added when their card is shown. Until then they are saved, so that the next start would add them.
void IapHearts::GiveOnce() { PurchaseCards::Instance()->ShowHeartsPurchase(Face(), BoughtCount()); }

void IapTickets::GiveOnce() {
    // The counters must not change before the flying tickets have landed.
    WalletsManager::Instance()->SetWalletsAutoupdateStatus(CurrencyType::Ticket, false);
    CurrencyManager::Instance()->AddCurrencyValue(CurrencyType::Ticket, float(BoughtCount()));
}
void IapTickets::Announce(bool) { PurchaseCards::Instance()->ShowTicketsPurchase(Face(), FlyItemCount); }

void IapAutoDevice::Check(ContentCheck& check) const {
    IAP::Check(check);
    check.That(!deviceID.empty(), "deviceID is missing");
}
void IapAutoDevice::Keep() {
    IapCardConnection::Keep();
    AutomatedDevice::Activate(deviceID);
}
void IapAutoDevice::Announce(bool isNew) {
    if (isNew) ShowCard();
}

// ---- no adverts ----

/// The card of a game without adverts. It is hidden when any product has removed the adverts.
static Ref<ShopItemCard> NoAdsCard() {
    const Ref<IapShop> shop = UIManager::Instance()->GetView<IapShop>();
    return shop ? shop->CardOf("NoADs") : nullptr;
}

void NoAdsParts::Keep() const {
    Ads::AddNoAdsReasons(NoAdsReason::Iap);
    if (const Ref<ShopItemCard> card = NoAdsCard()) card->Hide();
    for (const Ref<Entity>& one : toHide)
        if (one) one->SetActive(false);
    for (const Ref<Entity>& one : toShow)
        if (one) one->SetActive(true);
}

void NoAdsParts::TakeBack() const {
    Ads::RemoveNoAdsReasons(NoAdsReason::Iap);
    if (const Ref<ShopItemCard> card = NoAdsCard()) card->Show();
    for (const Ref<Entity>& one : toHide)
        if (one) one->SetActive(true);
    for (const Ref<Entity>& one : toShow)
        if (one) one->SetActive(false);
}

void IapNoAds::InternalInit() {
    IapCardConnection::InternalInit();
    for (const Ref<ButtonBuyProvider>& button : buttonBuyProviders) {
        if (!button) continue;
        button->OnTryBuy.RemoveAll(this, &IapNoAds::OnTryBuyFromOffer);
        button->OnTryBuy.Add(this, &IapNoAds::OnTryBuyFromOffer);
    }
}

void IapNoAds::OnTryBuyItemFromShop(const std::string&) { OnTryBuyFromOffer(""); }
void IapNoAds::OnTryBuyFromOffer(const std::string& placement) {
    offerPlacement = placement;
    Buy();
}

void IapNoAds::Keep() {
    IapCardConnection::Keep();
    Log::Info(this, "[IAPS] NoAds");
    parts.Keep();
}
void IapNoAds::TakeBack() {
    IapCardConnection::TakeBack();
    parts.TakeBack();
}

void IapNoAds::Announce(bool isNew) {
    Log::Info(this, std::string("[IAPS] NoAds done IsClaimed: ") + (isNew ? "False" : "True"));
    if (isNew) ShowCard();
    if (isNew && !offerPlacement.empty()) ReportOffer(offerPlacement, "conversion_no_ads");
    if (IAPService::Seller()) UIManager::Instance()->GoBack();
}

void IAPNoAds::NoAds() {
    noAds = true;
    Log::Info(this, "[IAPS] NoAds");
    parts.Keep();
    Log::Info(this, "[IAPS] NoAds done");
}

void IAPNoAds::ElementAdded(const std::string& groupName, const Ref<Entity>& element) {
    if (element && groupName == "NoAdsToHide") element->SetActive(false);
    if (element && groupName == "NoAdsToShow") element->SetActive(true);
}
