#pragma once
#include "engine/Prelude.h"
#include "game/Saving/Saved.h"
#include "game/Shop/IProduct.h"
#include "game/Shop/PurchaseCards.h"

/// A product of the shop. Each class says what it gives, in three functions, so that the player gets everything exactly
/// once, even if the game is closed in the middle:
///
///     void GiveOnce() override { ... }           // tickets, things to wear: what is saved
///     void Keep() override { ... }               // no adverts, a pet: what holds while it is owned
///     void Announce(bool isNew) override { ... } // cards, sounds, windows, reports
///
/// None of them may save the game. The shop saves once afterwards, together with the note that the order was delivered.
class IAP : public Component, public IProduct {
public:
    /// Lets the store ask the player to pay. Does nothing while another purchase is running.
    void Buy();
    METHODS(Buy)
    /// Whether the player owns it for good. Never true of consumables.
    bool IsBought() const { return isBought; }
    /// Whether its one-time goods were given, perhaps with a related product. Stays true for ever.
    bool IsClaimed() const { return ClaimedFlag().Get() > 0; }
    void Claim();

    Event<> onPurchased;  // raised each time that it is given, also at every start if it is owned
    Event<> OnClaimed;

    // ---- its price, for buttons and cards ----
    Event<> OnSetDefaultPrice;  // the price is not known yet
    Event<Corvale::IAP::ShopProductNames> OnSetPrice;
    void RefreshPrice();
    std::string Price() const;  // empty while it is not known

    Corvale::IAP::ShopProductNames IapProductName() const override { return iapProductName; }
    Corvale::IAP::ProductType ProductType() const override;
    void OnApiInitializationSuccess() override { Init(); }
    void OnApiInitializationFailure() override { OnSetDefaultPrice(); }
    void OnRestored() override { Buyed(); }
    void OnPurchased() override { Buyed(); }
    void OnPurchasingFailed() override {}

    void OnCreated() override;

    // Set in the scene.
    std::string iapName;  // its keys in the saved game begin with this
    Corvale::IAP::ShopProductNames iapProductName{};
    std::vector<Ref<IAP>> relatedPurchases;  // claimed together with this one
    std::string icon;  // picture for the card that shows what was bought; empty: that of its card in the shop
    FIELDS(iapName, iapProductName, relatedPurchases, icon)
    void Check(ContentCheck& check) const override { check.That(!iapName.empty(), "iapName is missing"); }

protected:
    /// Called when the connection to the store is there.
    virtual void Init();
    virtual void InternalInit() {}
    /// Called when the price is known or has changed.
    virtual void OnPriceLoaded() {}

    /// Gives the goods: once for a product that is owned for good, with every purchase for a consumable. Must only
    /// change what is saved.
    virtual void GiveOnce() {}
    /// Switches on what holds while the product is owned. Called at every start and with every purchase, also offline,
    /// so it must be safe to repeat.
    virtual void Keep() {}
    /// Called when the store has taken the product back.
    virtual void TakeBack() {}
    /// Shows and plays something for the player. An exception in here harms nothing.
    virtual void Announce(bool /*isNew*/) {}

    virtual Saved<int> ClaimedFlag() const { return {iapName + ":claimed"}; }
    /// What the card shows after the purchase.
    virtual CardFace Face() const;
    /// Reports to analytics that an offer was seen ("show_...") or that it has sold ("conversion_...").
    static void ReportOffer(const std::string& placement, const std::string& what);

private:
    void Buyed();
    void Give();
    Saved<bool> OwnedFlag() const { return {iapName + ":owned"}; }
    bool isBought = false;
};
