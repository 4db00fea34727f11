#pragma once
#include "game/Activities/ActivityShop.h"

/// Lets the activities of the house open the windows that unlock them.
class ActivityShop final : public Component, public IActivityShop {
public:
    void OnCreated() override { instance = this; }
    bool ShowUnlockWindow(const std::string& viewId, Callback<bool> onWatched) override;
    bool TrySpendTickets(int price, const std::string& analyticsKey) override;
};
