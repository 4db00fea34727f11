#pragma once

#include "services/iap/StoreProduct.h"

namespace Corvale::IAP::Internal {

/// Adds the products of the settings to the test store, in which the desktop version pays with play money.
void OpenPlayMoneyShop(const IAPData& data);

}  // namespace Corvale::IAP::Internal
