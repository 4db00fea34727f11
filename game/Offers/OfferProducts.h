#pragma once
// Products that are sold by offers, and not only by the shop.

#include "game/Offers/OfferMenus.h"
#include "game/Rewards/Reward.h"
#include "game/Shop/SegmentationIAP.h"
#include "game/Sound/UniquePetProducts.h"
#include "game/Subscription/PetActivator.h"
#include "game/Subscription/SubscribeDailyReward.h"

// ---- at prices that fall ----

class IAPSegmentationNoAds : public SegmentationIAP {
public:
    std::vector<Ref<OfferMenu>> menus;  // that sell it
    NoAdsParts parts;
    FIELDS(menus, parts)

protected:
    std::vector<Ref<IHaveButtonBuy>> GetActionBuy() const override { return {menus.begin(), menus.end()}; }
    void Keep() override { parts.Keep(); }
    void TakeBack() override { parts.TakeBack(); }
    void Announce(bool isNew) override;
};

/// And something for it at once: tickets, perhaps something to wear.
class IAPSegmentawtionNoAdsBonus : public IAPSegmentationNoAds {
public:
    int numberOfTickets = 30, ticketsFlyItemCount = 5;
    std::string wardrobeItem;  // may be empty
    FIELDS(numberOfTickets, ticketsFlyItemCount, wardrobeItem)

protected:
    void GiveOnce() override;
    void Announce(bool isNew) override;
};

/// All special cats together: they are `relatedPurchases`, and each brings its own.
class IAPSegmentationMemeCats final : public IAPSegmentawtionNoAdsBonus, public IUniquePetsPack {
public:
    IAPSegmentationMemeCats() { numberOfTickets = 10; }
    bool IsAllUniquePetsClaimed() const;

    // ---- for the telephone ----
    bool IsPackClaimed() const override { return IsAllUniquePetsClaimed(); }
    void BuyPack() override;

    void OnCreated() override;

protected:
    void Announce(bool isNew) override;
};

// ---- packs of pets ----

/// Sold by offer windows, and by its card where the shop has one.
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
    std::string offerPlacement;  // where the last try began; empty for the shop
};

class IapHelloweenCats final : public OfferedProduct {
public:
    struct PetItem {
        Ref<::PetReward> PetReward;
        std::vector<std::string> Items;  // it comes in these
        FIELDS(PetReward, Items)
    };
    void GrantPurchase();
    void ActivatePets();
    void SendPetsAway();
    // While another product holds the same pets.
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

// ---- the club for ever ----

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
    /// The card leads to the window, which says more.
    void OnTryBuyItemFromShop(const std::string& placement) override;
    void Keep() override;
    void TakeBack() override;
    void Announce(bool isNew) override;

private:
    void Tried() { Buy(); }
};
