#include "engine/core/Stopwatch.h"

#include <ctime>

#include "engine/core/Clock.h"

namespace engine {

static bool followsMachine = false;
static double StopwatchNow() { return followsMachine ? MachineSeconds() : Time::RealNow(); }

double MachineSeconds() {
    timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now);
    return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}

void Stopwatch::Restart() { since = StopwatchNow(); }
double Stopwatch::Seconds() const { return StopwatchNow() - since; }
void Stopwatch::FollowMachine(bool on) { followsMachine = on; }

}  // namespace engine
