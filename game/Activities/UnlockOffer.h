#pragma once
#include "engine/Prelude.h"

/// What it costs to unlock an activity.
struct UnlockOffer {
    std::string viewId;     // its window; empty: tickets are taken at once, and without them an advert comes
    std::string placement;  // of the advert
    std::string analyticsKey;
    int tickets = 1;
    bool takesAnyAdvert = false;  // shows another kind of advert when no rewarded one is ready

    /// Lets the player pay. `onPaid` is not called when the player closes the window or the advert, so do not wait for
    /// it. It must be a method, not a lambda: only methods can be compared, and the window must not keep it twice.
    void Ask(Callback<bool> onPaid) const;
    /// Closes the window when it is still open.
    void CloseWindow() const;
    /// Saves at once that it was paid, so that a crash cannot lose it.
    static void Remember(const std::string& saveKey);
};
