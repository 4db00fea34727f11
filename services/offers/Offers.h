#pragma once
// Which offer comes next. An offer's id is whatever the game shows it by.

#include <functional>

#include "services/offers/OffersSettings.h"

namespace Corvale::Offers {

struct Offers {
    static void Initialize(Ref<OffersSettings> settings);
    /// Nothing changes when there is no config with that id.
    static void UseConfig(const std::string& id);
    /// One step on in the round of kinds, then the next offer of that kind that may be shown. False when
    /// there is none; `id` is then the last one asked about.
    static bool TryGetNextOffer(std::string& id);
    /// Until the game says so, every offer may be shown.
    static void SetCanShowPredicate(std::function<bool(const std::string&)> canShow);
};

}  // namespace Corvale::Offers
