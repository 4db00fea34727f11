#pragma once
#include <algorithm>

#include "engine/core/DateTime.h"

/// How many days of tickets wait for a member. Everything is UTC; whole calendar days count.
struct ClubDays {
    engine::DateTime purchased, expires;
    int claimed = -1;  // days paid out so far; -1 for none, so that the day of joining is one

    int Duration() const { return std::max((expires.Date() - purchased.Date()).DaysPart(), 0); }
    /// `isActive`: the store says that the membership runs. One that has ended still owes what was not collected.
    int Waiting(engine::DateTime now, bool isActive) const {
        const engine::DateTime last = isActive ? now.Date() : std::min(now.Date(), expires);
        const int passed = std::clamp((last - purchased.Date()).DaysPart(), 0, Duration());
        return std::max(passed - std::max(claimed, -1), 0);
    }
};
