#pragma once
#include "engine/Prelude.h"

/// Where activities are paid for; the shop implements it.
class IActivityShop {
public:
    virtual ~IActivityShop() = default;
    /// Opens the window with exactly that id. False when there is none. `onWatched` is called when the player has paid;
    /// the window then stays open.
    virtual bool ShowUnlockWindow(const std::string& viewId, Callback<bool> onWatched) = 0;
    /// False when the player has fewer.
    virtual bool TrySpendTickets(int price, const std::string& analyticsKey) = 0;

    static inline Ref<IActivityShop> instance;  // absent where there is no shop
};
