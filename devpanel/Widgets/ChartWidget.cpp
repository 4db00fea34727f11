/*
 * Turns raw numbers into what a chart or a metric shows. For a chart, the data source feeds
 * NormalizeData, which sets the three labels and scales the values, and DrawChart keeps the result
 * as points. A metric only stores the text that its source returns. Both need a source before
 * RedrawUsingDataSource; without one they log a warning and keep what they show.
 */
#include "devpanel/Widgets/ChartWidget.h"

#include "devpanel/Widgets/Create.h"

namespace Probeway::DevPanel {

REGISTER(Probeway::DevPanel::ChartWidget, Probeway::DevPanel::Widget)
REGISTER(Probeway::DevPanel::NumericMetricWidget, Probeway::DevPanel::Widget)

static constexpr const char* NO_SOURCE = "You have to set the data source before using RedrawUsingDataSource method.";

Ref<ChartWidget> ChartWidget::Create(DevMenu& devMenu, const std::string& label, Ref<GroupWidget> group) {
    return CreateWidget<ChartWidget>(devMenu, label, group, [](ChartWidget&) {});
}
Ref<ChartWidget> ChartWidget::Create(DevMenu& devMenu, const std::string& label, Source dataSource,
                                     Ref<GroupWidget> group) {
    return CreateWidget<ChartWidget>(devMenu, label, group,
                                     [&](ChartWidget& widget) { widget.SetDataSource(std::move(dataSource)); });
}

void ChartWidget::RedrawUsingDataSource() {
    if (!dataSource) return Log::Warning(this, NO_SOURCE);
    DrawChart(NormalizeData(dataSource()));
}

std::vector<float> ChartWidget::NormalizeData(std::vector<float> data) {
    // Returns before the labels change. DrawChart ignores an empty list too, so the old line and
    // its labels still match.
    if (data.empty()) return data;
    // Must come before the search for the extremes, because comparisons with NaN give no usable
    // order.
    for (float& value : data)
        if (std::isnan(value)) value = 0;
    const auto [least, most] = std::minmax_element(data.begin(), data.end());
    // Copies the extremes, since the last loop overwrites the elements they point to. {2, 4, 6}
    // has range 4 and becomes 0, 0.5, 1. Equal values such as {5, 5} get a maximum of 6, so both
    // become 0 and the labels are 5, 5.5 and 6.
    const float min = *least, max = *most == min ? min + 1 : *most, range = max - min;
    const auto show = [](float value) { return TextArg(value).Show("###,###,###,###,###,##0.##"); };
    minValue = show(min), midValue = show(min + range / 2), maxValue = show(max);
    for (float& value : data) value = (value - min) / range;
    return data;
}

void ChartWidget::DrawChart(std::vector<float> newPoints) {
    if (!newPoints.empty()) points = std::move(newPoints);
}

Ref<NumericMetricWidget> NumericMetricWidget::Create(DevMenu& devMenu, const std::string& label,
                                                     Ref<GroupWidget> group) {
    return CreateWidget<NumericMetricWidget>(devMenu, label, group, [](NumericMetricWidget&) {});
}

void NumericMetricWidget::RedrawUsingDataSource() {
    if (!dataSource) return Log::Warning(this, NO_SOURCE);
    text = dataSource();
}

}  // namespace Probeway::DevPanel
