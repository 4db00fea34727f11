#include "game/Offers/OfferProducts.h"

#include "game/Common/StringConstants.h"
#include "game/Economy/WalletsManager.h"
#include "game/Shop/IAPService.h"
#include "game/Sound/UniquePetsAudio.h"
#include "game/Views/UIManager.h"
#include "game/Wardrobe/WardrobeManager.h"

REGISTER(IAPSegmentationNoAds, SegmentationIAP)
REGISTER(IAPSegmentawtionNoAdsBonus, IAPSegmentationNoAds)
REGISTER(IAPSegmentationMemeCats, IAPSegmentawtionNoAdsBonus)
REGISTER(OfferedProduct, IapCardConnection)
REGISTER(IapHelloweenCats, OfferedProduct)
REGISTER(IapHelloweenCatsWithNoAds, OfferedProduct)
REGISTER(IapPremium, IapCardConnection)

static void LeaveOffer() {
    if (dynamic_cast<IOffer*>(IAPService::Seller().Get())) UIManager::Instance()->GoBack();
}

// ---- products whose price falls from day to day ----

void IAPSegmentationNoAds::Announce(bool isNew) {
    if (IAPService::Seller()) UIManager::Instance()->GoBack();  // closes the offer, as with every game without adverts
    if (!isNew) return;
    ReportConversion();
    PurchaseCards::Instance()->ShowImagePurchase(Face());
}

void IAPSegmentawtionNoAdsBonus::GiveOnce() {
    // The counters must not change before the flying tickets have landed.
    WalletsManager::Instance()->SetWalletsAutoupdateStatus(CurrencyType::Ticket, false);
    CurrencyManager::Instance()->AddCurrencyValue(CurrencyType::Ticket, float(numberOfTickets));
    if (!wardrobeItem.empty()) WardrobeManager::Instance()->SetItemStatus(wardrobeItem, WardrobeItemStatus::Opened);
}

void IAPSegmentawtionNoAdsBonus::Announce(bool isNew) {
    IAPSegmentationNoAds::Announce(isNew);
    if (isNew)
        PurchaseCards::Instance()->ShowTicketsPurchase({"tickets_4", "+" + std::to_string(numberOfTickets)},
                                                       ticketsFlyItemCount);
}

void IAPSegmentationMemeCats::OnCreated() {
    instance = this;
    IAPSegmentawtionNoAdsBonus::OnCreated();
}

bool IAPSegmentationMemeCats::IsAllUniquePetsClaimed() const {
    return !FindFirst(relatedPurchases, [](const Ref<IAP>& pet) { return pet && !pet->IsClaimed(); });
}

void IAPSegmentationMemeCats::BuyPack() {
    offerPlacement.clear();  // it was not sold by an offer
    OnBeforeTryBuy();
    Buy();
}

/// Closes the offer, if there is one: the telephone sells it without a window.
void IAPSegmentationMemeCats::Announce(bool isNew) {
    LeaveOffer();
    if (!isNew) return;
    onPackClaimed.RaiseGuarded();
    UniquePetsAudio::Instance()->PlayBoxOpen();
    ReportConversion();
    PurchaseCards::Instance()->ShowImagePurchase(Face());
    PurchaseCards::Instance()->ShowTicketsPurchase({"tickets_2", "+" + std::to_string(numberOfTickets)},
                                                   ticketsFlyItemCount);
}

// ---- packs of pets ----

void OfferedProduct::InternalInit() {
    IapCardConnection::InternalInit();
    for (const Ref<InappOfferMenu>& offer : inappOffers) {
        if (!offer) continue;
        offer->OnShow.RemoveAll(this, &OfferedProduct::OfferShown);  // the store may connect more than once
        offer->OnTryBuy.RemoveAll(this, &OfferedProduct::OfferTried);
        offer->OnShow.Add(this, &OfferedProduct::OfferShown);
        offer->OnTryBuy.Add(this, &OfferedProduct::OfferTried);
    }
}

void OfferedProduct::OfferShown(const std::string& placement) { ReportOffer(placement, "show_full_price"); }
void OfferedProduct::OfferTried(const std::string& placement) {
    offerPlacement = placement;
    Buy();
}
void OfferedProduct::OnTryBuyItemFromShop(const std::string&) { OfferTried(""); }

void OfferedProduct::Announce(bool isNew) {
    LeaveOffer();
    if (!isNew) return;
    ShowCard();
    if (!offerPlacement.empty()) ReportOffer(offerPlacement, "conversion_full_price");
}

void IapHelloweenCats::Check(ContentCheck& check) const {
    IAP::Check(check);
    check.Needs(petActivator, "petActivator");
    for (const PetItem& pet : Pets) check.Needs(pet.PetReward, "PetReward");
}

void IapHelloweenCats::GrantPurchase() {
    const Ref<WardrobeManager> wardrobe = WardrobeManager::Instance();
    for (const PetItem& pet : Pets)
        for (const std::string& item : pet.Items) {
            wardrobe->SetItemStatus(item, WardrobeItemStatus::Opened);
            wardrobe->SetCharacterEquippedItem(pet.PetReward->id(), "Cat", item);
        }
}
void IapHelloweenCats::ActivatePets() {
    for (const PetItem& pet : Pets) petActivator->TryActivate(pet.PetReward->id(), pet.PetReward->SkinId());
}
void IapHelloweenCats::SendPetsAway() {
    for (const PetItem& pet : Pets) petActivator->Deactivate(pet.PetReward->id());
}
void IapHelloweenCats::LeaveShop() const {
    if (const Ref<ShopItemCard> card = ItemCard()) card->Hide();
}
void IapHelloweenCats::ReturnToShop() const {
    if (const Ref<ShopItemCard> card = IsBought() ? nullptr : ItemCard()) card->Show();
}
void IapHelloweenCats::Keep() {
    OfferedProduct::Keep();
    ActivatePets();
}
void IapHelloweenCats::TakeBack() {
    OfferedProduct::TakeBack();
    SendPetsAway();
}

void IapHelloweenCatsWithNoAds::Check(ContentCheck& check) const {
    IAP::Check(check);
    check.Needs(helloweenCats, "helloweenCats");
}
void IapHelloweenCatsWithNoAds::Keep() {
    parts.Keep();
    helloweenCats->ActivatePets();
    helloweenCats->LeaveShop();
}
void IapHelloweenCatsWithNoAds::TakeBack() {
    parts.TakeBack();
    helloweenCats->SendPetsAway();
    helloweenCats->ReturnToShop();
}

// ---- the membership that never ends ----

void IapPremium::Check(ContentCheck& check) const {
    IAP::Check(check);
    check.Needs(menu, "menu");
    check.Needs(dailyReward, "dailyReward");
    check.Needs(petActivator, "petActivator");
}

void IapPremium::InternalInit() {
    IapCardConnection::InternalInit();
    menu->OnTryBuy.RemoveAll(this, &IapPremium::Tried);
    menu->OnTryBuy.Add(this, &IapPremium::Tried);
}

void IapPremium::OnTryBuyItemFromShop(const std::string&) { UIManager::Instance()->Show<PremiumOffer>(); }

void IapPremium::Keep() {
    IapCardConnection::Keep();
    parts.Keep();
    dailyReward->MarkAsPurchased(true);
    if (subscribeUiContainer) subscribeUiContainer->SetActiveObject(false);
    petActivator->TryActivate(StringConstants::FAT_PET_ID, StringConstants::FAT_PET_ID);
    dailyReward->ShowDailyRewardMenu();
}

void IapPremium::TakeBack() {
    IapCardConnection::TakeBack();
    parts.TakeBack();
    dailyReward->MarkAsPurchased(false);
    if (subscribeUiContainer) subscribeUiContainer->SetActiveObject(true);
    petActivator->Deactivate(StringConstants::FAT_PET_ID);
}

void IapPremium::Announce(bool isNew) {
    if (!isNew) return;
    if (menu->GetEntity().Active())
        menu->OnSubscribed(true);
    else
        ShowCard();
}
