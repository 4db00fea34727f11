#pragma once
#include "devpanel/Performance/Metrics.h"
#include "general/SelfInstancingService.h"

namespace Module::General::Analytics::Performance {

/// How the time of one frame was spent, in seconds.
struct ProfilerFrame {
    double FrameTime = 0, OtherTime = 0, RenderTime = 0, UpdateTime = 0;
};

struct IFrameDataProvider {
    virtual ~IFrameDataProvider() = default;
    virtual float AverageFrameTime() const = 0;  // average of the latest frames; 0 before the first
    virtual float LastFrameTime() const = 0;
    virtual const CircularBuffer<ProfilerFrame>& FrameBuffer() const = 0;  // oldest first
};

class FrameProfiler final : public IFrameDataProvider {
public:
    static constexpr int FRAME_BUFFER_SIZE = 400;
    static constexpr int FRAME_CAP = 20;  // frames in the average

    float AverageFrameTime() const override { return averageFrameTime; }
    float LastFrameTime() const override { return lastFrameTime; }
    const CircularBuffer<ProfilerFrame>& FrameBuffer() const override { return frameBuffer; }
    /// To be called at the end of each frame, because the next frame resets the counters that it reads.
    void Sample();

private:
    CircularBuffer<ProfilerFrame> frameBuffer{FRAME_BUFFER_SIZE};
    float averageFrameTime = 0, lastFrameTime = 0;
};

/// Measures while its entity is active. The panel switches it on and off.
class PerformanceAnalytics final : public ServiceSingleton<PerformanceAnalytics> {
public:
    /// Raised after the samples of each frame.
    static Event<> OnUpdateFinished;
    static void SetActive(bool isActive);

    const IFrameDataProvider& GetFrameDataProvider() const { return frames; }
    /// All measured values as text, one per line.
    std::string CollectAllAvailableData() const;
    void Sample();

    Performance::RenderMetrics RenderMetrics;
    Performance::MemoryMetrics MemoryMetrics;
    GpuMetrics GPUMetrics;
    FpsMetrics FPSMetrics;
    CpuMetrics CPUMetrics;

private:
    FrameProfiler frames;
};

}  // namespace Module::General::Analytics::Performance
