#pragma once

namespace Probeway::DevPanel {

class ChartWidget;
class FramesChartFloatingWidget;
class FramesChartWidget;
class NumericMetricWidget;
class ProfilerManagedBlock;
class ProfilerMemoryBlock;
class SystemMetricWidget;

// Draw a meter on a page, at the cursor.
void DrawMeter(ChartWidget& widget);
void DrawMeter(FramesChartWidget& widget);
void DrawMeter(NumericMetricWidget& widget);
void DrawMeter(ProfilerMemoryBlock& widget);
void DrawMeter(ProfilerManagedBlock& widget);
// Draw a meter over the game.
void DrawMeter(FramesChartFloatingWidget& widget);
void DrawMeter(SystemMetricWidget& widget);

}  // namespace Probeway::DevPanel
