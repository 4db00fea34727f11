#pragma once
// The products: hearts, tickets, automatic devices, and a game without adverts.

#include "game/Shop/IapCardConnection.h"

/// A pack with a number of hearts or tickets.
class IapPack : public IapCardConnection {
public:
    /// `term` has the text for a number of them, such as "30 hearts".
    explicit IapPack(const char* term) : term(term) {}
    /// Known also while the store is out of reach.
    int BoughtCount() const;
    void OnCreated() override;

private:
    const char* term;
};

class IapHearts final : public IapPack {
public:
    IapHearts() : IapPack("shop/hearts") {}

protected:
    void GiveOnce() override;
};

class IapTickets final : public IapPack {
public:
    IapTickets() : IapPack("shop/tickets") {}
    int FlyItemCount = 5;
    FIELDS(FlyItemCount)

protected:
    void GiveOnce() override;
    void Announce(bool isNew) override;
};

/// Makes a bowl or litter tray of the house automatic.
class IapAutoDevice final : public IapCardConnection {
public:
    std::string deviceID;
    FIELDS(deviceID)
    void Check(ContentCheck& check) const override;

protected:
    void Keep() override;
    void Announce(bool isNew) override;
};

/// A new home for kittens: the island.
class IapGiveAwayKitten final : public IapCardConnection {
public:
    void StartPurchase() { Buy(); }
    /// Raised whenever it is given, also at each start if it is owned.
    Event<> OnBuySuccess;

protected:
    void Announce(bool) override { OnBuySuccess(); }
};

/// Shared by all products that remove the adverts: does so, and hides the parts of the screen that are no longer
/// needed.
class NoAdsParts {
public:
    void Keep() const;
    void TakeBack() const;

    std::vector<Ref<Entity>> toHide, toShow;
    FIELDS(toHide, toShow)
};

/// A game without adverts. At the next start there are none from the first frame on, also offline, because the player
/// owns what was owned last time until the store says otherwise.
class IapNoAds final : public IapCardConnection {
public:
    NoAdsParts parts;
    std::vector<Ref<ButtonBuyProvider>> buttonBuyProviders;  // buttons in other windows that also sell it
    FIELDS(parts, buttonBuyProviders)

protected:
    void InternalInit() override;
    void OnTryBuyItemFromShop(const std::string& placement) override;
    void Keep() override;
    void TakeBack() override;
    void Announce(bool isNew) override;

private:
    void OnTryBuyFromOffer(const std::string& placement);
    std::string offerPlacement;  // placement of the button that was tapped last; empty for the card in the shop
};

/// Lets a button or an event of a scene switch off the adverts without a purchase. No scene does so yet.
class IAPNoAds final : public Component {
public:
    static inline bool noAds = false;  // whether that was done since the game started
    void NoAds();
    METHODS(NoAds)
    /// To be called for an element that is added later. The groups are "NoAdsToHide" and "NoAdsToShow".
    static void ElementAdded(const std::string& groupName, const Ref<Entity>& element);

    NoAdsParts parts;
    FIELDS(parts)
};
