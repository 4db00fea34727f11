#pragma once
#include <algorithm>

#include "engine/core/DateTime.h"

/// What a pet earns at the tablet, also while the game is closed: time that turns into hearts, up to a limit.
class TabletWork {
public:
    TabletWork(float heartsPerHour, float mostSeconds) : heartsPerHour(heartsPerHour), mostSeconds(mostSeconds) {}

    /// Whole hearts, as they were saved.
    void Restore(int hearts) { seconds = heartsPerHour > 0 ? Clamped(float(hearts) * 3600 / heartsPerHour) : 0; }
    /// A clock that was set back earns nothing and takes nothing.
    void AddAway(engine::TimeSpan away) { Add(float(std::max(0.0, away.TotalSeconds()))); }
    void Add(float more) { seconds = Clamped(seconds + more); }
    void Empty() { seconds = 0; }

    int Hearts() const { return heartsPerHour > 0 ? int(seconds * heartsPerHour / 3600 + 0.0005f) : 0; }
    float Seconds() const { return seconds; }
    float MostSeconds() const { return mostSeconds; }
    bool IsFull() const { return seconds >= mostSeconds; }

private:
    float Clamped(float value) const { return value < 0 ? 0 : value > mostSeconds ? mostSeconds : value; }
    float heartsPerHour, mostSeconds, seconds = 0;
};
