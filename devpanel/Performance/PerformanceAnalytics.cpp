/*
 * Takes one set of samples after each frame while the service's entity is active, and can print
 * what was collected. The stage hook calls Sample(), which updates the metric groups, then the
 * frame profiler, and raises the event last, so listeners find the values of the frame that just
 * ended. Switching the entity off stops the sampling but keeps the recorded data.
 */
#include "devpanel/Performance/PerformanceAnalytics.h"

#include "engine/scene/FrameTimes.h"

namespace Module::General::Analytics::Performance {

REGISTER(Module::General::Analytics::Performance::PerformanceAnalytics, Module::General::SelfInstancingService)

Event<> PerformanceAnalytics::OnUpdateFinished;

void FrameProfiler::Sample() {
    constexpr double SECOND = 1000;  // milliseconds
    ProfilerFrame frame;
    // The game's clock limits the length of a frame. Such long frames are just what must be measured, so it takes the
    // real time.
    const bool wasCut = Time::RealDelta() >= Frame::LONGEST;
    // FrameTimes counts in milliseconds, the profiler in seconds. Only a frame that reached the
    // limit is replaced by the measured time, and the larger of the two wins.
    frame.FrameTime = lastFrameTime =
        wasCut ? std::max(Time::RealDelta(), float(FrameTimes::Last() / SECOND)) : Time::RealDelta();
    frame.RenderTime = FrameTimes::Last(FramePhase::Drawing) / SECOND;
    // Adds up the phases declared before Late, so the order of the FramePhase enumeration matters
    // here.
    for (int phase = 0; phase < int(FramePhase::Late); ++phase)
        frame.UpdateTime += FrameTimes::Last(FramePhase(phase)) / SECOND;
    // The remainder of the measured frame, so the three parts add up to FrameTimes::Last() and not
    // necessarily to FrameTime.
    frame.OtherTime = FrameTimes::Last() / SECOND - frame.RenderTime - frame.UpdateTime;
    frameBuffer.PushBack(frame);

    // The newest frame is at the end, so this reads backwards from there. After 5 frames it
    // averages 5, later the latest 20; the frame just added keeps the count above 0.
    const int count = std::min(frameBuffer.Count(), FRAME_CAP);
    double sum = 0;
    for (int i = 0; i < count; ++i) sum += frameBuffer[frameBuffer.Count() - 1 - i].FrameTime;
    averageFrameTime = float(sum) / float(count);
}

void PerformanceAnalytics::SetActive(bool isActive) {
    if (Instance()) Instance()->GetEntity().SetActive(isActive);
}

void PerformanceAnalytics::Sample() {
    Metrics* const groups[] = {&MemoryMetrics, &RenderMetrics, &GPUMetrics, &CPUMetrics, &FPSMetrics};
    // The graphics card group reports itself as not valid, so its series stays empty.
    for (Metrics* group : groups)
        if (group->IsValid()) group->Sample();
    frames.Sample();
    OnUpdateFinished.RaiseGuarded();
}

STAGE_HOOK(Stage::AfterFrame, [] {
    const Ref<PerformanceAnalytics> analytics = PerformanceAnalytics::Instance();
    if (analytics && analytics->GetEntity().Active()) analytics->Sample();
})

std::string PerformanceAnalytics::CollectAllAvailableData() const {
    std::string text;
    const auto add = [&](const auto&... series) { ((text += series.ToString() + "\n"), ...); };
    add(MemoryMetrics.TextureCount, MemoryMetrics.TextureMemory, MemoryMetrics.GcReservedMemory,
        MemoryMetrics.GcUsedMemory, MemoryMetrics.TotalReservedMemory, MemoryMetrics.TotalUsedMemory);
    add(RenderMetrics.Batches, RenderMetrics.Vertices, RenderMetrics.DrawCalls, RenderMetrics.ShadowCaster,
        RenderMetrics.SetPassCalls);
    add(GPUMetrics.GpuTime, CPUMetrics.CpuTime, FPSMetrics.Fps, FPSMetrics.MaxDeltaTimes);
    // The median of samples covers only the frames still in the buffer; the other two figures
    // cover all that were counted.
    return text + Format("AverageFPS: {0}\nFpsMedianSamples: {1}\nFpsMedianTotal: {2}\n", FPSMetrics.AverageFPS(),
                         FPSMetrics.FpsMedianSamples(), FPSMetrics.FpsMedianTotal());
}

}  // namespace Module::General::Analytics::Performance
