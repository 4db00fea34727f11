#pragma once
// What the shop gives: hearts, tickets, devices that serve by themselves, and a game without adverts.

#include "game/Shop/IapCardConnection.h"

/// So many of something that is used up.
class IapPack : public IapCardConnection {
public:
    int BoughtCount() const { return Corvale::IAP::API::GetValue(iapProductName); }
};

class IapHearts final : public IapPack {
protected:
    void GiveOnce() override;
};

class IapTickets final : public IapPack {
public:
    int FlyItemCount = 5;
    FIELDS(FlyItemCount)

protected:
    void GiveOnce() override;
    void Announce(bool isNew) override;
};

/// A bowl or tray of the house becomes automatic.
class IapAutoDevice final : public IapCardConnection {
public:
    std::string deviceID;
    FIELDS(deviceID)
    void Check(ContentCheck& check) const override;

protected:
    void Keep() override;
    void Announce(bool isNew) override;
};

/// A home for each kitten.
class IapGiveAwayKitten final : public IapCardConnection {
public:
    void StartPurchase() { Buy(); }
    /// With every grant, also at each start.
    Event<> OnBuySuccess;

protected:
    void Announce(bool) override { OnBuySuccess(); }
};

/// What products with a game without adverts share: that, and the things on the screen that are of no use then.
class NoAdsParts {
public:
    void Keep() const;
    void TakeBack() const;

    std::vector<Ref<Entity>> toHide, toShow;
    FIELDS(toHide, toShow)
};

/// Adverts stay away from the first frame of the next start on, also offline: what was owned last time holds until the
/// store says otherwise.
class IapNoAds final : public IapCardConnection {
public:
    NoAdsParts parts;
    std::vector<Ref<ButtonBuyProvider>> buttonBuyProviders;  // buttons elsewhere that sell it, too
    FIELDS(parts, buttonBuyProviders)

protected:
    void InternalInit() override;
    void OnTryBuyItemFromShop(const std::string& placement) override;
    void Keep() override;
    void TakeBack() override;
    void Announce(bool isNew) override;

private:
    void OnTryBuyFromOffer(const std::string& placement);
    std::string offerPlacement;  // of the button that was tapped last; empty for the shop's own card
};

/// Ends the adverts for a button or an event of a scene, without a purchase. No scene does so yet.
class IAPNoAds final : public Component {
public:
    static inline bool noAds = false;  // done in this run
    void NoAds();
    METHODS(NoAds)
    /// An element that came later: it belongs to "NoAdsToHide" or to "NoAdsToShow".
    static void ElementAdded(const std::string& groupName, const Ref<Entity>& element);

    NoAdsParts parts;
    FIELDS(parts)
};
