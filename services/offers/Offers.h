#pragma once
// Decides which offer comes next. The id of an offer is chosen by the game, for instance the name of its window.

#include <functional>

#include "services/offers/OffersSettings.h"

namespace Corvale::Offers {

struct Offers {
    static void Initialize(Ref<OffersSettings> settings);
    /// Nothing changes when there is no config with that id.
    static void UseConfig(const std::string& id);
    /// Goes on to the next kind of offer, and finds the next offer of that kind that may be shown. When there is none,
    /// returns false, and `id` is the last offer that was checked.
    static bool TryGetNextOffer(std::string& id);
    /// Sets the function that decides whether an offer may be shown. Without it all may be.
    static void SetCanShowPredicate(std::function<bool(const std::string&)> canShow);
};

}  // namespace Corvale::Offers
