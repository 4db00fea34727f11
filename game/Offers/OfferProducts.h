#pragma once
// Products that are sold by offers, and not only by the shop.

#include "game/Offers/OfferMenus.h"
#include "game/Rewards/Reward.h"
#include "game/Shop/SegmentationIAP.h"
#include "game/Sound/UniquePetProducts.h"
#include "game/Subscription/PetActivator.h"
#include "game/Subscription/SubscribeDailyReward.h"

// ---- products whose price falls from day to day ----

class IAPSegmentationNoAds : public SegmentationIAP {
public:
    std::vector<Ref<OfferMenu>> menus;  // offers that sell it
    NoAdsParts parts;
    FIELDS(menus, parts)

protected:
    std::vector<Ref<IHaveButtonBuy>> GetActionBuy() const override { return {menus.begin(), menus.end()}; }
    void Keep() override { parts.Keep(); }
    void TakeBack() override { parts.TakeBack(); }
    void Announce(bool isNew) override;
};

/// A game without adverts that also brings tickets, and perhaps something to wear.
class IAPSegmentawtionNoAdsBonus : public IAPSegmentationNoAds {
public:
    int numberOfTickets = 30, ticketsFlyItemCount = 5;
    std::string wardrobeItem;  // may be empty
    FIELDS(numberOfTickets, ticketsFlyItemCount, wardrobeItem)

protected:
    void GiveOnce() override;
    void Announce(bool isNew) override;
};

/// All special cats together. The single cats are its `relatedPurchases`, and each of them brings its pet.
class IAPSegmentationMemeCats final : public IAPSegmentawtionNoAdsBonus, public IUniquePetsPack {
public:
    IAPSegmentationMemeCats() { numberOfTickets = 10; }
    bool IsAllUniquePetsClaimed() const;

    // ---- called by the telephone in the house ----
    bool IsPackClaimed() const override { return IsAllUniquePetsClaimed(); }
    std::string PackPrice() const override { return Price(); }
    void BuyPack() override;

    void OnCreated() override;

protected:
    void Announce(bool isNew) override;
};

// ---- packs of pets ----

/// A product that is sold by offers, and also by its card in the shop if it has one.
class OfferedProduct : public IapCardConnection {
public:
    std::vector<Ref<InappOfferMenu>> inappOffers;
    FIELDS(inappOffers)

protected:
    void InternalInit() override;
    void OnTryBuyItemFromShop(const std::string& placement) override;
    void Announce(bool isNew) override;

private:
    void OfferShown(const std::string& placement);
    void OfferTried(const std::string& placement);
    std::string offerPlacement;  // placement of the offer that was tapped last; empty for the shop
};

class IapHelloweenCats final : public OfferedProduct {
public:
    struct PetItem {
        Ref<::PetReward> PetReward;
        std::vector<std::string> Items;  // what the pet wears
        FIELDS(PetReward, Items)
    };
    void GrantPurchase();
    void ActivatePets();
    void SendPetsAway();
    // The card is hidden while the player owns another product with the same pets.
    void LeaveShop() const;
    void ReturnToShop() const;

    std::vector<PetItem> Pets;
    Ref<PetActivator> petActivator;
    FIELDS(Pets, petActivator)
    void Check(ContentCheck& check) const override;

protected:
    void GiveOnce() override { GrantPurchase(); }
    void Keep() override;
    void TakeBack() override;
};

class IapHelloweenCatsWithNoAds final : public OfferedProduct {
public:
    Ref<IapHelloweenCats> helloweenCats;
    NoAdsParts parts;
    FIELDS(helloweenCats, parts)
    void Check(ContentCheck& check) const override;

protected:
    void GiveOnce() override { helloweenCats->GrantPurchase(); }
    void Keep() override;
    void TakeBack() override;
};

// ---- the membership that never ends ----

class IapPremium final : public IapCardConnection {
public:
    Ref<PremiumOffer> menu;
    Ref<PremiumOfferDailyReward> dailyReward;
    Ref<PetActivator> petActivator;
    Ref<SubscribeUiContainer> subscribeUiContainer;
    NoAdsParts parts;
    FIELDS(menu, dailyReward, petActivator, subscribeUiContainer, parts)
    void Check(ContentCheck& check) const override;

protected:
    void InternalInit() override;
    /// The card in the shop opens the offer, which explains more, instead of buying at once.
    void OnTryBuyItemFromShop(const std::string& placement) override;
    void Keep() override;
    void TakeBack() override;
    void Announce(bool isNew) override;

private:
    void Tried() { Buy(); }
};
