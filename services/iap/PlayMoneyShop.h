#pragma once

#include "services/iap/StoreProduct.h"

namespace Corvale::IAP::Internal {

/// Puts the listed products on the shelves of the desktop's play-money store.
void OpenPlayMoneyShop(const IAPData& data);

}  // namespace Corvale::IAP::Internal
