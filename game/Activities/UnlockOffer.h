#pragma once
#include "engine/Prelude.h"

/// What an activity costs, once.
struct UnlockOffer {
    std::string viewId;     // its window; empty: tickets are taken at once, and without them an advert comes
    std::string placement;  // of the advert
    std::string analyticsKey;
    int tickets = 1;
    bool takesAnyAdvert = false;  // where none is ready that rewards

    /// Lets the player pay. A player who closes the window or the advert answers nothing, so nobody may wait for it.
    /// `onPaid` is a method: the window keeps only one for each activity.
    void Ask(Callback<bool> onPaid) const;
    /// Closes the window when it is still open.
    void CloseWindow() const;
    /// From now on, whatever happens to this run: it was paid.
    static void Remember(const std::string& saveKey);
};
