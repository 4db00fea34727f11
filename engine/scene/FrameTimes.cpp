#include "engine/scene/FrameTimes.h"

#include <algorithm>
#include <array>

#include "engine/core/Stopwatch.h"
#include "engine/core/Text.h"

namespace engine {

namespace {

struct MeasuredFrames {
    static constexpr size_t PHASES = size_t(FramePhase::Ending) + 1;
    std::array<double, PHASES> last{}, average{};
    double since = 0, longest = 0;
    bool isFirst = true;
};
MeasuredFrames measured;

template <class List> double SumOf(const List& list) {
    double sum = 0;
    for (const double one : list) sum += one;
    return sum;
}

}  // namespace

double FrameTimes::Last(FramePhase phase) { return measured.last[size_t(phase)]; }
double FrameTimes::Last() { return SumOf(measured.last); }
double FrameTimes::Average(FramePhase phase) { return measured.average[size_t(phase)]; }
double FrameTimes::Average() { return SumOf(measured.average); }
double FrameTimes::Longest() { return measured.longest; }

std::string FrameTimes::Line() {
    std::string line = Format("{0:F2} ms a frame, at most {1:F2}", Average(), Longest());
    const char* before = ": ";
    for (const EnumEntry& phase : EnumEntries<FramePhase>()) {
        const double spent = Average(FramePhase(phase.value));
        if (spent < 0.005) continue;
        line += before + std::string(phase.name) + Format(" {0:F2}", spent);
        before = ", ";
    }
    return line;
}

void FrameTimes::Begin() {
    measured.last.fill(0);
    measured.since = MachineSeconds();
}

void FrameTimes::Spent(FramePhase phase) {
    const double now = MachineSeconds();
    measured.last[size_t(phase)] += (now - measured.since) * 1000;
    measured.since = now;
}

void FrameTimes::End() {
    const double share = measured.isFirst ? 1 : 0.03;
    measured.isFirst = false;
    for (size_t i = 0; i < measured.last.size(); ++i)
        measured.average[i] += (measured.last[i] - measured.average[i]) * share;
    measured.longest = std::max(measured.longest, Last());
}

}  // namespace engine
