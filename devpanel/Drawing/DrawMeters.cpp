/*
 * Draws the meters in two ways. Those on a page paint at ImGui's cursor, take up room as items
 * there and then store their rectangle in `widget.place`. Those over the game work the other way
 * round: they read `widget.place`, which must be set before, and paint into the foreground list
 * without touching the layout. Both graphs of frames share `DrawFrames`, which gets its sizes from
 * the caller and so suits either way.
 */
#include "devpanel/Drawing/DrawMeters.h"

#include <imgui/imgui.h>

#include <algorithm>

#include "devpanel/Drawing/MarkedText.h"
#include "devpanel/Drawing/PanelContext.h"
#include "devpanel/Widgets/ChartWidget.h"
#include "devpanel/Widgets/FramesChartWidget.h"
#include "devpanel/Widgets/ProfilerMemoryBlock.h"

namespace Probeway::DevPanel {

namespace {

// About 16.67, the time of one frame at 60 per second.
constexpr float SMOOTH_FRAME = 1000.0f / 60;  // milliseconds
constexpr ImU32 GRAPH_BACK = IM_COL32(25, 23, 27, 220), GRAPH_LINE = IM_COL32(128, 255, 0, 255);
constexpr ImU32 GRAPH_HINT = IM_COL32(255, 255, 255, 110);

float MeterUnits(float units) { return units * PanelContext::Get().unit; }

/// Draws a line through `points`, which are shares of the height.
void DrawLine(ImDrawList& list, ImVec2 low, ImVec2 size, const std::vector<float>& points, ImU32 color, float width) {
    std::vector<ImVec2> places;
    // Spreads the points evenly over the width: of 5 points, number 2 lies at 2 / 4, the middle.
    // The divisor is at least 1, so a single point does not divide by zero. Heights are turned
    // round because y grows downwards, and shares outside 0 to 1 are held at the edge.
    for (size_t i = 0; i < points.size(); ++i)
        places.emplace_back(low.x + size.x * float(i) / float(std::max(points.size() - 1, size_t(1))),
                            low.y + size.y * (1 - std::clamp(points[i], 0.0f, 1.0f)));
    list.AddPolyline(places.data(), int(places.size()), color, 0, width);
}

/// Draws the times of frames. The full height is three times that of a smooth frame, and a line marks a single one.
void DrawFrames(ImDrawList& list, ImVec2 low, ImVec2 size, const FramesReadout& readout, float letters) {
    list.AddRectFilled(low, {low.x + size.x, low.y + size.y}, GRAPH_BACK, letters / 4);
    std::vector<float> shares = readout.FrameMilliseconds();
    // Turns times into shares of the height: 16.7 ms becomes 1/3 and 33.3 ms becomes 2/3, while
    // `DrawLine` holds frames beyond 50 ms at the top.
    for (float& share : shares) share /= 3 * SMOOTH_FRAME;
    // A third of the height above the bottom, which is where the share 1/3 falls: in a graph 150
    // high it is 100 below the top.
    const float smooth = low.y + size.y * (1 - 1.0f / 3);
    list.AddLine({low.x, smooth}, {low.x + size.x, smooth}, GRAPH_HINT);
    list.AddText(ImGui::GetFont(), letters * 0.8f, {low.x + letters / 2, smooth - letters}, GRAPH_HINT, "16.7 ms");
    DrawLine(list, low, size, shares, GRAPH_LINE, std::max(letters / 12, 1.0f));
    list.AddText(ImGui::GetFont(), letters, {low.x + letters / 2, low.y + letters / 3}, IM_COL32_WHITE,
                 readout.textFps.c_str());
}

void RememberMeter(Widget& widget) {
    // Reads the rectangle of the last item, so the caller must have just submitted the one that
    // stands for the meter.
    const ImVec2 low = ImGui::GetItemRectMin(), high = ImGui::GetItemRectMax();
    widget.place = {{low.x, low.y}, {high.x, high.y}};
}

}  // namespace

// ---- in a page ----

void DrawMeter(ChartWidget& widget) {
    ImGui::TextUnformatted(widget.label.c_str());
    const ImVec2 low = ImGui::GetCursorScreenPos(), size(ImGui::GetContentRegionAvail().x, MeterUnits(170));
    ImDrawList& list = *ImGui::GetWindowDrawList();
    list.AddRectFilled(low, {low.x + size.x, low.y + size.y}, GRAPH_BACK, MeterUnits(5));
    const auto colorOf = [](const Color& color) { return ImGui::GetColorU32({color.r, color.g, color.b, color.a}); };
    const std::vector<float>& points = widget.Points();
    // The mode `Height` leaves out the line and `Width` leaves out the points; other modes show
    // both. The line's width is a share of the graph's height, but at least one pixel.
    if (widget.mode != ChartWidget::DrawMode::Height)
        DrawLine(list, low, size, points, colorOf(widget.lineColor), std::max(widget.lineWidth * size.y, 1.0f));
    if (widget.mode != ChartWidget::DrawMode::Width)
        for (size_t i = 0; i < points.size(); ++i) {
            const float x = low.x + size.x * float(i) / float(std::max(points.size() - 1, size_t(1)));
            const float y = low.y + size.y * (1 - points[i]);
            list.AddCircleFilled({x, y}, widget.pointRadius * size.y, colorOf(widget.pointColor));
        }
    const float letters = ImGui::GetFontSize(), left = low.x + letters / 2;
    list.AddText({left, low.y}, IM_COL32_WHITE, widget.maxValue.c_str());
    list.AddText({left, low.y + (size.y - letters) / 2}, IM_COL32_WHITE, widget.midValue.c_str());
    list.AddText({left, low.y + size.y - letters}, IM_COL32_WHITE, widget.minValue.c_str());
    // The draw list does not move the cursor, so this reserves the painted area and becomes the
    // item whose place is remembered.
    ImGui::Dummy(size);
    RememberMeter(widget);
}

void DrawMeter(FramesChartWidget& widget) {
    ImGui::TextUnformatted(widget.label.c_str());
    const ImVec2 size(ImGui::GetContentRegionAvail().x, MeterUnits(150));
    // The cursor is read before the `Dummy` below moves past the graph.
    DrawFrames(*ImGui::GetWindowDrawList(), ImGui::GetCursorScreenPos(), size, widget.readout, ImGui::GetFontSize());
    ImGui::Dummy(size);
    RememberMeter(widget);
}

void DrawMeter(NumericMetricWidget& widget) {
    // Without a label the value stands alone, with no colon before it.
    ImGui::TextUnformatted((widget.label.empty() ? widget.Text() : widget.label + ": " + widget.Text()).c_str());
    RememberMeter(widget);
}

void DrawMeter(ProfilerMemoryBlock& widget) {
    MarkedText(widget.TotalAllocatedText + ", in use " + widget.CurrentUsedText);
    // Converted before dividing, so that whole numbers do not round down to 0: 30 of 120 gives
    // 0.25. A total of 0 shows an empty bar.
    const float share = widget.total > 0 ? float(widget.used) / float(widget.total) : 0;
    const float button = MeterUnits(120);
    const float bar = ImGui::GetContentRegionAvail().x - button - ImGui::GetStyle().ItemSpacing.x;
    // The empty text keeps ImGui from writing its percentage on the bar.
    ImGui::ProgressBar(share, {bar, MeterUnits(48)}, "");
    ImGui::SameLine();
    if (ImGui::Button("Clean up", {button, MeterUnits(48)}))
        PanelContext::Get().Later(&widget, [&widget] { widget.TriggerCleanup(); });
    // The last item is the button, so its place is the one remembered, not that of the bar.
    RememberMeter(widget);
}

void DrawMeter(ProfilerManagedBlock& widget) {
    ImGui::TextUnformatted(ProfilerManagedBlock::NotSupportedMessage);
    RememberMeter(widget);
}

// ---- over the game ----

void DrawMeter(FramesChartFloatingWidget& widget) {
    // The place was set by `DrawOverlay` just before. The letters take 14% of the height, which
    // makes them 28 in a graph 200 high.
    const Vec2 size = widget.place.high - widget.place.low;
    DrawFrames(*ImGui::GetForegroundDrawList(), {widget.place.low.x, widget.place.low.y}, {size.x, size.y},
               widget.readout, size.y * 0.14f);
}

void DrawMeter(SystemMetricWidget& widget) {
    ImDrawList& list = *ImGui::GetForegroundDrawList();
    const Widget::Place& place = widget.place;
    const float height = place.high.y - place.low.y;
    list.AddRectFilled({place.low.x, place.low.y}, {place.high.x, place.high.y}, IM_COL32(0, 0, 0, 110), height / 6);
    // Letters of 0.7 of the height, with 0.15 above and below, centre the text: in a box 40 high
    // they are 28 with margins of 6.
    MarkedTextAt(list, {place.low.x + height / 4, place.low.y + height * 0.15f}, height * 0.7f,
                 widget.textFps + ", " + widget.memoryText);
}

}  // namespace Probeway::DevPanel
