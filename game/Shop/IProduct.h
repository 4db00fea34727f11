#pragma once
#include "services/iap/Api.h"

/// A product, as `IAPController` sees it.
class IProduct {
public:
    virtual ~IProduct() = default;
    virtual Corvale::IAP::ShopProductNames IapProductName() const = 0;
    virtual Corvale::IAP::ProductType ProductType() const = 0;

    /// Called when the store is connected, or when the product is registered while it is ...
    virtual void OnApiInitializationSuccess() = 0;
    /// ... or when it is not connected, or the connection is lost.
    virtual void OnApiInitializationFailure() = 0;
    /// The player owns the product. Called at every start and with every scene that has the product.
    virtual void OnRestored() = 0;
    virtual void OnPurchased() = 0;
    virtual void OnPurchasingFailed() = 0;
};
