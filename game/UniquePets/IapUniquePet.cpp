/*
 * Keeps the products for single cats in the shared list `all`, where Find looks them up by
 * iapName, and activates the cat through petActivator as soon as its product is claimed. The last
 * way of buying, from the scene or the shop, decides through showPanelOnBought whether Announce
 * shows the card.
 */
#include "game/UniquePets/IapUniquePet.h"

#include "game/Sound/UniquePetsAudio.h"

REGISTER(IapUniquePet, IapCardConnection)

void IapUniquePet::Check(ContentCheck& check) const {
    IapCardConnection::Check(check);
    check.Needs(petActivator, "petActivator");
    check.Needs(pet, "pet");
}

Ref<IapUniquePet> IapUniquePet::Find(const std::string& iapName) {
    for (const Ref<IUniquePetProduct>& product : all)
        if (const auto one = dynamic_cast<IapUniquePet*>(product.Get()); one && one->iapName == iapName) return one;
    return nullptr;
}

void IapUniquePet::OnCreated() {
    std::erase_if(all, [](const Ref<IUniquePetProduct>& product) { return !product; });
    all.push_back(this);
    // Added before the base class starts up, so that a claim made during its OnCreated also brings
    // the cat.
    OnClaimed.Add(this, &IapUniquePet::Bring);
    IapCardConnection::OnCreated();
    if (IsClaimed()) Bring();  // also if it was bought together with the others, and offline
}

void IapUniquePet::Bring() { petActivator->TryActivate(pet->id(), pet->SkinId()); }

void IapUniquePet::BuyFromScene() {
    showPanelOnBought = false;
    Buy();
}

void IapUniquePet::OnTryBuyItemFromShop(const std::string& placement) {
    showPanelOnBought = true;
    IapCardConnection::OnTryBuyItemFromShop(placement);
}

void IapUniquePet::Announce(bool isNew) {
    if (!isNew) return;
    if (showPanelOnBought) ShowCard();
    UniquePetsAudio::Instance()->PlayBoxOpen(SkinId());
}
