#pragma once
#include "engine/Prelude.h"
#include "game/Saving/Saved.h"
#include "game/Shop/IProduct.h"
#include "game/Shop/PurchaseCards.h"

/// A product of the shop as a component of the scene. Buttons buy it; what it gives is its class's own, told in three
/// steps so that everything comes exactly once, however the run ends:
///
///     void GiveOnce() override { ... }          // tickets, things to wear: what is saved
///     void Keep() override { ... }              // no adverts, a pet: what holds while it is owned
///     void Announce(bool isNew) override { ... } // cards, sounds, windows, reports
///
/// None of them saves or commits: the shop does so once, together with the mark that the order is delivered.
class IAP : public Component, public IProduct {
public:
    /// Opens the store's question. Nothing happens while another purchase is under way.
    void Buy();
    METHODS(Buy)
    /// Owned for good; never true of what is used up.
    bool IsBought() const { return isBought; }
    /// What comes once has come, perhaps with a related product. Is never taken back.
    bool IsClaimed() const { return ClaimedFlag().Get() > 0; }
    void Claim();

    Event<> onPurchased;  // after each time that it is given, also at every start
    Event<> OnClaimed;

    // ---- its price, for whoever shows it ----
    Event<> OnSetDefaultPrice;  // not known yet
    Event<Corvale::IAP::ShopProductNames> OnSetPrice;
    void RefreshPrice();

    Corvale::IAP::ShopProductNames IapProductName() const override { return iapProductName; }
    Corvale::IAP::ProductType ProductType() const override;
    void OnApiInitializationSuccess() override { Init(); }
    void OnApiInitializationFailure() override { OnSetDefaultPrice(); }
    void OnRestored() override { Buyed(); }
    void OnPurchased() override { Buyed(); }
    void OnPurchasingFailed() override {}

    void OnCreated() override;

    // Set in the scene.
    std::string iapName;  // begins the keys under which it is remembered
    Corvale::IAP::ShopProductNames iapProductName{};
    std::vector<Ref<IAP>> relatedPurchases;  // claimed together with this one
    std::string icon;  // on the card that shows what was bought; that of its card in the shop when empty
    FIELDS(iapName, iapProductName, relatedPurchases, icon)
    void Check(ContentCheck& check) const override { check.That(!iapName.empty(), "iapName is missing"); }

protected:
    /// The shop is open.
    virtual void Init();
    virtual void InternalInit() {}
    /// The price is known, or has changed.
    virtual void OnPriceLoaded() {}

    /// Given once for good, or with every purchase of what is used up. Only into what is saved.
    virtual void GiveOnce() {}
    /// At every start and with every purchase, also offline: must not mind being repeated.
    virtual void Keep() {}
    /// The store took it back.
    virtual void TakeBack() {}
    /// For the player's eyes and ears; a fault in here harms nothing.
    virtual void Announce(bool /*isNew*/) {}

    virtual Saved<int> ClaimedFlag() const { return {iapName + ":claimed"}; }
    /// What the card shows that tells of the purchase.
    virtual CardFace Face() const;
    /// That an offer was seen ("show_...") or has sold ("conversion_...").
    static void ReportOffer(const std::string& placement, const std::string& what);

private:
    void Buyed();
    void Give();
    Saved<bool> OwnedFlag() const { return {iapName + ":owned"}; }
    bool isBought = false;
};
