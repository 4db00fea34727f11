#pragma once
#include <algorithm>

/// How a loading bar runs: after the real progress but never ahead of its time, and, once the gate has opened,
/// up to its end.
class LoadingRun {
public:
    explicit LoadingRun(float loadingTime = 0) : loadingTime(loadingTime) {}

    /// One frame. A long one, after a pause of the machine, counts as a short one.
    void Step(float seconds, bool isGateOpen, float realProgress) {
        allow = allow || isGateOpen;
        loadingTimer += std::min(seconds, LONGEST_FRAME);
        const float share = loadingTime > 0 ? loadingTimer / loadingTime : 1;
        const float goal = allow ? 1.2f : std::min(realProgress, share) + 0.01f;
        progress += (goal - progress) * CLOSED_PER_FRAME;
    }
    /// The gate has opened and the bar is full.
    bool IsOver() const { return allow && progress >= 1; }
    float Progress() const { return std::min(progress, 1.0f); }
    float Seconds() const { return loadingTimer; }

private:
    static constexpr float LONGEST_FRAME = 0.2f, CLOSED_PER_FRAME = 0.01f;
    float loadingTime;
    float loadingTimer = 0, progress = 0;
    bool allow = false;
};
