#pragma once
#include "services/iap/Api.h"

/// Something that the shop sells and the game gives.
class IProduct {
public:
    virtual ~IProduct() = default;
    virtual Corvale::IAP::ShopProductNames IapProductName() const = 0;
    virtual Corvale::IAP::ProductType ProductType() const = 0;

    /// The shop is open, now or already when the product was registered ...
    virtual void OnApiInitializationSuccess() = 0;
    /// ... or not yet, or no more: the connection is lost.
    virtual void OnApiInitializationFailure() = 0;
    /// It is owned: told again at every start and with every scene that has the product.
    virtual void OnRestored() = 0;
    virtual void OnPurchased() = 0;
    virtual void OnPurchasingFailed() = 0;
};
