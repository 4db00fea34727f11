#pragma once
#include <algorithm>

#include "engine/core/DateTime.h"

/// Computes for how many days a member can still collect tickets. All times are UTC, and whole calendar days count.
struct ClubDays {
    engine::DateTime purchased, expires;
    int claimed = -1;  // days that were collected; -1 at first, because the day of joining counts, too

    int Duration() const { return std::max((expires.Date() - purchased.Date()).DaysPart(), 0); }
    /// `isActive`: the store says that the membership is valid. After its end the player can still collect the days
    /// that are left.
    int Waiting(engine::DateTime now, bool isActive) const {
        const engine::DateTime last = isActive ? now.Date() : std::min(now.Date(), expires);
        const int passed = std::clamp((last - purchased.Date()).DaysPart(), 0, Duration());
        return std::max(passed - std::max(claimed, -1), 0);
    }
};
