#pragma once
#include "devpanel/DevMenuBehaviour.h"
#include "devpanel/Performance/StandardSystemInformationService.h"
#include "devpanel/Widgets/FramesChartWidget.h"
#include "devpanel/Widgets/InputWidget.h"
#include "devpanel/Widgets/SliderWidget.h"
#include "devpanel/Widgets/SwitchWidget.h"

namespace Probeway::DevPanel {

/// The page that shows the game's speed and memory, and facts about the device. Nothing is measured before the tester
/// switches it on here.
class AnalyticsBehaviour final : public DevMenuBehaviour {
public:
    void SetWidgets() override;
    void SetPerformanceEnabled(bool value);

private:
    static constexpr float MIN_SIZE_FACTOR = 0.1f, MAX_SIZE_FACTOR = 2.5f;
    static constexpr float STATS_UPDATE_RATE = 0.25f;  // seconds

    void AddFrameChart();
    void AddStatistics();
    void AddSystemMetric();
    void AddSystemInformation();
    void SetFloating(bool isOn);
    void RefreshStatistics();
    void RefreshInformation();
    /// Move the chart to the lower left corner, and the line to the lower right one.
    void ResetChartPosition();
    void ResetMetricPosition();

    Module::General::Analytics::Performance::StandardSystemInformationService sysInfoService;
    double nextUpdate = 0;
    bool isMeasuring = false;
    Ref<SystemMetricWidget> systemMetricWidget;
    std::unique_ptr<OverlaySaveData<SystemMetricWidget::Data>> systemMetricSaveData =
        OverlaySaveData<SystemMetricWidget::Data>::Load("SystemMetricWidget");
    Ref<FramesChartWidget> framesChart;
    Ref<FramesChartFloatingWidget> framesChartOverlay;
    std::unique_ptr<OverlaySaveData<FramesChartFloatingWidget::Data>> framesChartSaveData =
        OverlaySaveData<FramesChartFloatingWidget::Data>::Load("FramesChartWidget");

    std::vector<Ref<Widget>> floatingControls;  // only enabled while the chart is shown over the game
    Ref<TextFieldWidget> statistics;
    std::vector<Ref<TextFieldWidget>> informationFields;
    std::string allInformation;
};

}  // namespace Probeway::DevPanel
