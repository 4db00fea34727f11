/*
 * Measures elapsed seconds by subtracting a stored start from a new reading, both taken through
 * StopwatchNow, which picks the machine's or the game's clock.
 */
#include "engine/core/Stopwatch.h"

#include <ctime>

#include "engine/core/Clock.h"

namespace engine {

static double StopwatchNow() { return Time::FollowsMachine() ? MachineSeconds() : Time::RealNow(); }

double MachineSeconds() {
    timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now);
    return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}

void Stopwatch::Restart() { since = StopwatchNow(); }
double Stopwatch::Seconds() const { return StopwatchNow() - since; }

}  // namespace engine
