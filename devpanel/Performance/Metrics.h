#pragma once
#include <map>
#include <optional>

#include "devpanel/Performance/PerformanceRecorder.h"

namespace Module::General::Analytics::Performance {

/// A group of values that are measured together.
class Metrics {
public:
    static constexpr int KEEP_DATA_SECONDS = 60;  // how many samples of each value are kept

    virtual ~Metrics() = default;
    virtual bool IsValid() const { return true; }
    virtual void Sample() = 0;
};

/// What the renderer did in the last frame.
class RenderMetrics final : public Metrics {
public:
    RenderMetrics();
    void Sample() override;
    CustomProfilerRecorder SetPassCalls, DrawCalls, Vertices, Batches, ShadowCaster;
};

/// Memory in bytes. There is no garbage collector, so its values are 0.
class MemoryMetrics final : public Metrics {
public:
    MemoryMetrics();
    void Sample() override;
    CustomProfilerRecorder GcReservedMemory, GcUsedMemory, TotalReservedMemory, TotalUsedMemory, TextureCount,
        TextureMemory;
};

/// Milliseconds that the game's callbacks take in a frame.
class CpuMetrics final : public Metrics {
public:
    void Sample() override;
    CustomPerformanceRecorder<float> CpuTime{KEEP_DATA_SECONDS, "CPU Time"};
};

/// Empty, because the engine does not measure the graphics card.
class GpuMetrics final : public Metrics {
public:
    bool IsValid() const override { return false; }
    void Sample() override {}
    CustomPerformanceRecorder<float> GpuTime{KEEP_DATA_SECONDS, "GPU Time"};
};

class FpsMetrics final : public Metrics {
public:
    /// Skips frames in which the game is paused.
    void Sample() override;
    float AverageFPS() const { return average; }
    /// Median of the latest samples, and of all since the start.
    int FpsMedianSamples() const;
    int FpsMedianTotal() const;

    CustomPerformanceRecorder<int> Fps{KEEP_DATA_SECONDS, "FPS"};
    /// The longest frame of each second.
    CustomPerformanceRecorder<float> MaxDeltaTimes{KEEP_DATA_SECONDS, "Max Delta Times"};

private:
    void SampleMaxDeltaTime(float delta);

    float average = 0;
    int64_t count = 0;
    std::map<int, int> fpsStat;
    float maxDeltaTime = 0, timer = 1;
};

}  // namespace Module::General::Analytics::Performance
