/*
 * Turns renderer counters, allocator figures and frame times into the sample series of the metric
 * groups. The render and memory series are built with a function that fetches their value, so
 * their groups merely tell each series to record, while the CPU and frame rate groups pass the
 * values in. The render series share the difference that CountFrame() leaves in a variable of this
 * file, so that has to be worked out before they are sampled.
 */
#include "devpanel/Performance/Metrics.h"

#include <malloc.h>

#include "engine/core/Clock.h"
#include "engine/render/Renderer.h"
#include "engine/render/TextureTally.h"
#include "engine/scene/FrameTimes.h"

namespace Module::General::Analytics::Performance {

using engine::FramePhase;
using engine::FrameTimes;

namespace {

/// The renderer's counters before the last frame, and by how much they grew in it.
engine::RenderCounts countsBefore, countsOfFrame;

// The renderer's counts are running totals, so the work of a frame is the difference from the
// previous call: 1500 draw calls now and 1380 before give 120. Call this once per sample, since a
// second call straight after the first would leave zeros.
void CountFrame() {
    const engine::RenderCounts& now = engine::Renderer::counts;
    countsOfFrame = {now.drawCalls - countsBefore.drawCalls, now.batches - countsBefore.batches,
                     now.vertices - countsBefore.vertices, now.shadowCasters - countsBefore.shadowCasters,
                     now.programChanges - countsBefore.programChanges};
    countsBefore = now;
}

}  // namespace

RenderMetrics::RenderMetrics()
    : SetPassCalls(KEEP_DATA_SECONDS, "SetPass Calls Count", [] { return countsOfFrame.programChanges; }),
      DrawCalls(KEEP_DATA_SECONDS, "Draw Calls Count", [] { return countsOfFrame.drawCalls; }),
      Vertices(KEEP_DATA_SECONDS, "Vertices Count", [] { return countsOfFrame.vertices; }),
      Batches(KEEP_DATA_SECONDS, "Static Batches Count", [] { return countsOfFrame.batches; }),
      ShadowCaster(KEEP_DATA_SECONDS, "Shadow Casters Count", [] { return countsOfFrame.shadowCasters; }) {}

void RenderMetrics::Sample() {
    // Must come first, or the series would record the differences of the previous sample.
    CountFrame();
    for (CustomProfilerRecorder* series : {&SetPassCalls, &DrawCalls, &Vertices, &Batches, &ShadowCaster})
        series->SampleValue();
}

// Blocks that malloc maps directly (hblkhd) are outside the arena figures, so they are added to
// both the reserved and the used total.
MemoryMetrics::MemoryMetrics()
    : GcReservedMemory(KEEP_DATA_SECONDS, "GC Reserved Memory", [] { return 0; }),
      GcUsedMemory(KEEP_DATA_SECONDS, "GC Used Memory", [] { return 0; }),
      TotalReservedMemory(KEEP_DATA_SECONDS, "Total Reserved Memory",
                          [] { return int64_t(mallinfo2().arena + mallinfo2().hblkhd); }),
      TotalUsedMemory(KEEP_DATA_SECONDS, "Total Used Memory",
                      [] { return int64_t(mallinfo2().uordblks + mallinfo2().hblkhd); }),
      TextureCount(KEEP_DATA_SECONDS, "Texture Count", [] { return engine::TextureTally::Count(); }),
      TextureMemory(KEEP_DATA_SECONDS, "Texture Memory", [] { return engine::TextureTally::Bytes(); }) {}

void MemoryMetrics::Sample() {
    for (CustomProfilerRecorder* series :
         {&GcReservedMemory, &GcUsedMemory, &TotalReservedMemory, &TotalUsedMemory, &TextureCount, &TextureMemory})
        series->SampleValue();
}

void CpuMetrics::Sample() { CpuTime.SampleValue(float(FrameTimes::Last(FramePhase::Callbacks))); }

// ---- frames a second ----

void FpsMetrics::Sample() {
    const float delta = engine::Time::Delta();
    // Comes before the check for a pause; a delta of 0 changes neither the maximum nor the timer.
    SampleMaxDeltaTime(delta);
    if (delta <= 0) return;
    const int fps = int(1 / delta);
    Fps.SampleValue(fps);
    // Running mean that needs no history: 60 and then 30 give 60, then 60 + (30 - 60) / 2 = 45.
    average += (float(fps) - average) / float(++count);
    ++fpsStat[fps];
}

void FpsMetrics::SampleMaxDeltaTime(float delta) {
    maxDeltaTime = std::max(maxDeltaTime, delta);
    timer -= delta;
    if (timer > 0) return;
    // The timer counts down by frame lengths, so a sample is stored by the first frame that
    // completes the second.
    MaxDeltaTimes.SampleValue(maxDeltaTime);
    maxDeltaTime = 0;
    timer = 1;
}

int FpsMetrics::FpsMedianSamples() const {
    std::vector<int> samples = Fps.ToArray();
    return Extensions::GetMedian(samples);
}

// Walks the rates in ascending order, as the map sorts them, until half of the frames are covered.
// With 2 frames at 30 and 3 at 60, half is 2.5; the sum goes 2, 5, so the result is 60. An exact
// half gives the lower rate, and no frames give 0.
int FpsMetrics::FpsMedianTotal() const {
    int64_t sum = 0;
    for (const auto& [fps, frames] : fpsStat) {
        sum += frames;
        if (double(count) * 0.5 <= double(sum)) return fps;
    }
    return 0;
}

}  // namespace Module::General::Analytics::Performance
