#pragma once
#include "game/Shop/IHaveButtonBuy.h"
#include "game/Subscription/SubscribeMenu.h"

class IAP;

/// A window that may open by itself.
class IOffer {
public:
    virtual ~IOffer() = default;
    virtual bool CanShowAsOffer() const = 0;
};

/// Offers a product outside of the shop. The window only raises events; the product listens to them and starts the
/// purchase.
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
    bool mustTriggerInterOnClose = false;  // a player who closes the offer sees an advert
    bool hidesBanner = true;
    FIELDS(placement, mustTriggerInterOnClose, hidesBanner)
};

/// Offers a pack of pets. Packs that also remove the adverts are shown to players who have not bought that yet, the
/// others to players who see no adverts for any reason.
class InappOfferMenu final : public OfferMenu {
public:
    bool CanShowAsOffer() const override;

    std::vector<Ref<IAP>> products;  // the offer is only shown while the player lacks one of these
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

/// Offers a membership in the House Club that never ends.
class PremiumOffer final : public OfferMenu {
public:
    PremiumOffer() { placement = "premium_offer"; }
    void Initialize() override;
    void Show(Turn turn) override;
    void Hide(Turn turn) override;
    bool CanShowAsOffer() const override { return false; }  // opened only from its card in the shop
    void OnSubscribed(bool isSubscribed);

    Ref<StringIntData> valueTickets;  // tickets per day
    Ref<SubscribeActivatedMenu> _subscribeSuccessMenu;
    FIELDS(valueTickets, _subscribeSuccessMenu)
    void Check(ContentCheck& check) const override;
};

/// A button for any window that buys a game without adverts at its present price. It is hidden when the player has no
/// adverts, or no connection to the store.
class NoAdsOfferButton final : public Component {
public:
    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override { OnEnabled(); }  // in every frame, because the player may have bought it just now
    void TryButton();
    void Show() { GetEntity().SetActive(true); }
    void Hide() { GetEntity().SetActive(false); }

    Ref<Button> button;  // when empty: the first one below this entity
    FIELDS(button)
};

/// For an offer with a second product: closes the offer when the player taps the button of that one. No scene has one,
/// because each offer has only one button to buy.
class UiGoBackOnTryBuy final : public Component {
public:
    void OnStart() override;

    Ref<ButtonBuyProvider> provider;  // the button of the second product
    FIELDS(provider)
    void Check(ContentCheck& check) const override { check.Needs(provider, "provider"); }

private:
    void Tried();
};

/// For an offer of the special cats: plays the voice of one that the player does not have yet.
class PlayMemeCatsVipSound final : public Component {
public:
    void OnEnabled() override;
};
