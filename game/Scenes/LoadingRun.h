#pragma once
#include <algorithm>
#include <optional>

/// How a loading bar moves: it follows the real progress, but not faster than `loadingTime` allows. Once the gate has
/// opened, which means that loading may end, the bar runs to its end.
class LoadingRun {
public:
    /// Without a gate the bar ends as soon as it is full.
    explicit LoadingRun(float loadingTime = 0, bool hasGate = true) : loadingTime(loadingTime), hasGate(hasGate) {}

    /// One frame; a long one, after a pause of the machine, counts as a short one. The real progress may be unknown.
    void Step(float seconds, bool isGateOpen, std::optional<float> realProgress) {
        allow = allow || isGateOpen;
        loadingTimer += std::min(seconds, LONGEST_FRAME);
        const float share = loadingTime > 0 ? loadingTimer / loadingTime : 1;
        if (allow)
            CloseIn(1.2f);
        else if (realProgress)
            CloseIn(std::min(*realProgress, share) + 0.01f);
        else if (loadingTime > 0)
            progress = share;
        else  // the time is not known: slower and slower, never quite to the end
            progress += std::clamp(1 / (loadingTimer * 100 + 2000), 0.0f, 1.0f) * (1 - progress);
    }
    /// The gate has opened and the bar is full.
    bool IsOver() const { return (allow || !hasGate) && progress >= 1; }
    float Progress() const { return std::min(progress, 1.0f); }
    float Seconds() const { return loadingTimer; }

private:
    static constexpr float LONGEST_FRAME = 0.2f, CLOSED_PER_FRAME = 0.01f;
    void CloseIn(float goal) { progress += (goal - progress) * CLOSED_PER_FRAME; }

    float loadingTime;
    bool hasGate;
    float loadingTimer = 0, progress = 0;
    bool allow = false;
};
