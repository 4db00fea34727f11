#pragma once
#include "game/Shop/IHaveButtonBuy.h"
#include "game/Subscription/SubscribeMenu.h"

class IAP;

/// A window that may come by itself.
class IOffer {
public:
    virtual ~IOffer() = default;
    virtual bool CanShowAsOffer() const = 0;
};

/// Offers a product outside of the shop. It buys nothing itself: the product that listens to it does.
class OfferMenu : public SoundingMenu, public IHaveButtonBuy, public IOffer {
public:
    void Initialize() override;
    void Show(Turn turn) override;
    void Hide(Turn turn) override;
    void ButtonBuy() { OnTryBuy(placement); }
    void ButtonClose();
    Event<> OnClose;

    // Set in the scene.
    std::string placement;
    bool mustTriggerInterOnClose = false;  // a player who says no sees an advert instead
    bool hidesBanner = true;
    FIELDS(placement, mustTriggerInterOnClose, hidesBanner)
};

/// A pack of pets. Those with a game without adverts are for players who have not bought that;
/// the others for players who see none for any reason.
class InappOfferMenu final : public OfferMenu {
public:
    bool CanShowAsOffer() const override;

    std::vector<Ref<IAP>> products;  // something of these must still be missing
    bool isWithNoAds = false;
    FIELDS(products, isWithNoAds)
    void Check(ContentCheck& check) const override;
};

class NoAdsMenu : public OfferMenu {
public:
    NoAdsMenu() { placement = "no_ads_clean_after_inter"; }
    bool CanShowAsOffer() const override;
};

class NoAdsWithBonusMenu final : public NoAdsMenu {
public:
    NoAdsWithBonusMenu() { placement = "no_ads_bonus_adbreak", mustTriggerInterOnClose = true, hidesBanner = false; }
};

/// The club for ever.
class PremiumOffer final : public OfferMenu {
public:
    PremiumOffer() { placement = "premium_offer"; }
    void Initialize() override;
    void Show(Turn turn) override;
    void Hide(Turn turn) override;
    bool CanShowAsOffer() const override { return false; }  // only from its card in the shop
    void OnSubscribed(bool isSubscribed);

    Ref<StringIntData> valueTickets;  // for a day
    Ref<SubscribeActivatedMenu> _subscribeSuccessMenu;
    FIELDS(valueTickets, _subscribeSuccessMenu)
    void Check(ContentCheck& check) const override;
};

/// Buys a game without adverts at its present price, wherever it stands; gone while there are none, or no connection.
class NoAdsOfferButton final : public Component {
public:
    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override { OnEnabled(); }  // it may have been bought just now
    void TryButton();
    void Show() { GetEntity().SetActive(true); }
    void Hide() { GetEntity().SetActive(false); }

    Ref<Button> button;  // the first one below it when absent
    FIELDS(button)
};

/// Beside an offer that has a second thing to buy: whoever taps that is done with the offer. No scene has one: each
/// offer has one button that buys.
class UiGoBackOnTryBuy final : public Component {
public:
    void OnStart() override;

    Ref<ButtonBuyProvider> provider;  // the button of the other thing
    FIELDS(provider)
    void Check(ContentCheck& check) const override { check.Needs(provider, "provider"); }

private:
    void Tried();
};

/// Beside an offer of the special cats: one that the player does not have yet says hello.
class PlayMemeCatsVipSound final : public Component {
public:
    void OnEnabled() override;
};
