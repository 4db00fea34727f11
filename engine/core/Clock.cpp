#include "engine/core/Clock.h"

#include <algorithm>
#include <ctime>

namespace engine {

namespace {
struct ClockState {
    float delta = 0, realDelta = 0, scale = 1;
    double now = 0, realNow = 0;
    int64_t frames = 0;
    bool inStep = false, followsMachine = false;
    DateTime utcAtStart;
    TimeSpan utcOffset;

    ClockState() {
        const std::time_t seconds = std::time(nullptr);
        utcAtStart = DateTime::FromUnix(double(seconds));
        std::tm local{};
        localtime_r(&seconds, &local);
        utcOffset = TimeSpan::Seconds(double(local.tm_gmtoff));
    }
};
ClockState& Clocks() {
    static ClockState state;
    return state;
}
}  // namespace

float Time::Delta() { return Clocks().inStep ? STEP : Clocks().delta; }
float Time::RealDelta() { return Clocks().inStep ? STEP : Clocks().realDelta; }
double Time::Now() { return Clocks().now; }
double Time::RealNow() { return Clocks().realNow; }
int64_t Time::FrameCount() { return Clocks().frames; }
float Time::Scale() { return Clocks().scale; }
void Time::SetScale(float scale) { Clocks().scale = std::clamp(scale, 0.0f, 100.0f); }

void Time::Advance(float realSeconds) {
    ClockState& clocks = Clocks();
    clocks.realDelta = realSeconds;
    clocks.delta = realSeconds * clocks.scale;
    clocks.now += clocks.delta;
    clocks.realNow += realSeconds;
    ++clocks.frames;
}
void Time::PassInBackground(double realSeconds) { Clocks().realNow += realSeconds; }
void Time::EnterStep(bool inStep) { Clocks().inStep = inStep; }
bool Time::FollowsMachine() { return Clocks().followsMachine; }
void Time::FollowMachine(bool on) { Clocks().followsMachine = on; }

void Time::Reset() {
    const DateTime utc = Clocks().utcAtStart;
    const TimeSpan offset = Clocks().utcOffset;
    Clocks() = ClockState();
    Clocks().utcAtStart = utc;
    Clocks().utcOffset = offset;
}

DateTime Calendar::UtcNow() { return Clocks().utcAtStart + TimeSpan::Seconds(Clocks().realNow); }
DateTime Calendar::Now() { return UtcNow() + Clocks().utcOffset; }
void Calendar::Set(DateTime utc) { Clocks().utcAtStart = utc - TimeSpan::Seconds(Clocks().realNow); }
void Calendar::SetUtcOffset(TimeSpan offset) { Clocks().utcOffset = offset; }
void Calendar::Shift(TimeSpan span) { Clocks().utcAtStart = Clocks().utcAtStart + span; }

}  // namespace engine
