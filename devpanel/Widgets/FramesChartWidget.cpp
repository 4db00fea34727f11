/*
 * Turns the frame times collected by PerformanceAnalytics into a frame rate text and a list of
 * milliseconds. The chart on a page refreshes on its tick, while the two overlays refresh when the
 * analytics finish an update. Each refresh returns early until its next due time, so it may be
 * called every frame.
 */
#include "devpanel/Widgets/FramesChartWidget.h"

#include "devpanel/Widgets/Create.h"
#include "engine/platform/DeviceInfo.h"

namespace Probeway::DevPanel {

using Module::General::Analytics::Performance::PerformanceAnalytics;

REGISTER(Probeway::DevPanel::FramesChartWidget, Probeway::DevPanel::Widget)
REGISTER(Probeway::DevPanel::FramesChartFloatingWidget, Probeway::DevPanel::OverlayWidget)
REGISTER(Probeway::DevPanel::SystemMetricWidget, Probeway::DevPanel::OverlayWidget)

/// 0 before the first measurement.
static float FramesPerSecond() {
    const Ref<PerformanceAnalytics> analytics = PerformanceAnalytics::Instance();
    const float seconds = analytics ? analytics->GetFrameDataProvider().AverageFrameTime() : 0;
    // An average of 0.02 seconds gives 50. Without analytics or measurements, the check avoids a
    // division by zero.
    return seconds > 0 ? 1 / seconds : 0;
}

void FramesReadout::Refresh() {
    // nextUpdate starts at 0, so the first call fills the text at once.
    if (Time::RealNow() < nextUpdate) return;
    textFps = Format("FPS: {0:0.00}", FramesPerSecond());
    // Counts from now and not from the missed due time, so a long pause leads to one update, not
    // several.
    nextUpdate = Time::RealNow() + double(UpdateFrequency);
}

// Empty while there are no analytics. A frame of 0.016 seconds becomes 16.
std::vector<float> FramesReadout::FrameMilliseconds() const {
    std::vector<float> milliseconds;
    if (const Ref<PerformanceAnalytics> analytics = PerformanceAnalytics::Instance())
        for (const auto& frame : analytics->GetFrameDataProvider().FrameBuffer())
            milliseconds.push_back(float(frame.FrameTime * 1000));
    return milliseconds;
}

Ref<FramesChartWidget> FramesChartWidget::Create(DevMenu& devMenu, const std::string& label, Ref<GroupWidget> group) {
    return CreateWidget<FramesChartWidget>(devMenu, label, group, [](FramesChartWidget&) {});
}

void FramesChartFloatingWidget::Initialize(int index) {
    // Set before the base Initialize, because that already lays the widget out.
    defaultSize = {1000, 420};
    OverlayWidget::Initialize(index);
    PerformanceAnalytics::OnUpdateFinished.Add(this, &FramesChartFloatingWidget::Refresh);
}

// ---- the line in the corner ----

void SystemMetricWidget::Initialize(int index) {
    defaultSize = {660, 84};
    OverlayWidget::Initialize(index);
    // Read once, as Refresh renews only the frame rate.
    memoryText = MemoryText(DeviceInfo::Read().memoryMegabytes);
    PerformanceAnalytics::OnUpdateFinished.Add(this, &SystemMetricWidget::Refresh);
}

std::string SystemMetricWidget::MemoryText(int megabytes) {
    constexpr int LOW_MEMORY = 2048, MIDDLE_MEMORY = 3048;
    // Both limits belong to the lower colour: 2048 is red, 2049 to 3048 yellow, 3049 green.
    const char* color = megabytes <= LOW_MEMORY ? "FF0000" : megabytes <= MIDDLE_MEMORY ? "FFEB04" : "00FF00";
    return Format("RAM <color=#{0}>{1}</color> mb", color, megabytes);
}

void SystemMetricWidget::Refresh() {
    if (Time::RealNow() < nextUpdate) return;
    textFps = Format("<color=#80FF00>{0:0.00}</color> FPS", FramesPerSecond());
    // With a frequency of 0 the due time is now, so the next call updates again.
    nextUpdate = Time::RealNow() + double(updateFrequency);
}

}  // namespace Probeway::DevPanel
