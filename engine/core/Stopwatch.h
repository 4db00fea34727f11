#pragma once
#include <cstdint>

namespace engine {

/// Seconds on the machine's clock, which goes on while the machine sleeps. Only for pacing frames; game code uses Time.
double MachineSeconds();

/// How long something takes: the one clock that also runs within a frame, unless the game's time does not follow the
/// machine's.
class Stopwatch {
public:
    Stopwatch() { Restart(); }
    void Restart();
    double Seconds() const;
    int64_t Milliseconds() const { return int64_t(Seconds() * 1000); }

private:
    double since = 0;
};

}  // namespace engine
