#pragma once
#include "engine/Prelude.h"
#include "game/Shop/IProduct.h"

/// A product of the shop as a component of the scene. Buttons buy it; what it gives is its class's own.
class IAP : public Component, public IProduct {
public:
    /// Opens the store's question. Nothing happens while another purchase is under way.
    void Buy();
    METHODS(Buy)
    /// Owned for good; never true of what is used up.
    bool IsBought() const { return isBought; }

    Corvale::IAP::ShopProductNames IapProductName() const override { return iapProductName; }
    Corvale::IAP::ProductType ProductType() const override;
    void OnApiInitializationSuccess() override { Init(); }
    void OnApiInitializationFailure() override {}
    void OnRestored() override { Buyed(); }
    void OnPurchased() override { Buyed(); }
    void OnPurchasingFailed() override {}

    // Set in the scene.
    Corvale::IAP::ShopProductNames iapProductName{};
    FIELDS(iapProductName)

protected:
    virtual void Init() {}
    /// Gives the player what was bought. What is owned for good is given again at every start.
    virtual void Purchase() = 0;

private:
    void Buyed();
    bool isBought = false;
};
