#pragma once
#include <cstdint>

namespace engine {

/// Seconds on the machine's clock, which goes on while the machine sleeps. Only for pacing frames; game code uses Time.
double MachineSeconds();

/// How long something takes: the one clock that also runs within a frame. In runs without a window it moves with the
/// frames alone, like all others, so that they can be repeated exactly.
class Stopwatch {
public:
    Stopwatch() { Restart(); }
    void Restart();
    double Seconds() const;
    int64_t Milliseconds() const { return int64_t(Seconds() * 1000); }

    static void FollowMachine(bool on);

private:
    double since = 0;
};

}  // namespace engine
