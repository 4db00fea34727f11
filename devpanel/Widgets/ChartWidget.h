#pragma once
#include "devpanel/Widgets/GroupWidget.h"

namespace Probeway::DevPanel {

/// Shows a list of numbers as a line, with labels for its height.
class ChartWidget final : public Widget {
public:
    enum class DrawMode { Both, Height, Width };  // points and line, only points, only the line
    using Source = std::function<std::vector<float>()>;

    static Ref<ChartWidget> Create(DevMenu& devMenu, const std::string& label, Ref<GroupWidget> group = nullptr);
    static Ref<ChartWidget> Create(DevMenu& devMenu, const std::string& label, Source dataSource,
                                   Ref<GroupWidget> group = nullptr);

    void SetDataSource(Source source) { dataSource = std::move(source); }
    /// Also accepts whole numbers.
    template <class T> void SetDataSource(std::function<std::vector<T>()> source) {
        dataSource = [source = std::move(source)] {
            const std::vector<T> points = source();
            return std::vector<float>(points.begin(), points.end());
        };
    }
    void RedrawUsingDataSource();
    template <class T> void DrawPoints(const std::vector<T>& points) {
        DrawChart(NormalizeData({points.begin(), points.end()}));
    }
    /// Scales the data to 0..1 and sets the labels. Values that are not finite become 0.
    std::vector<float> NormalizeData(std::vector<float> data);
    /// `points` must be from 0 to 1. An empty list changes nothing.
    void DrawChart(std::vector<float> points);
    const std::vector<float>& Points() const { return points; }

    std::string maxValue, midValue, minValue;
    DrawMode mode = DrawMode::Both;
    Color pointColor{1, 235 / 255.0f, 4 / 255.0f, 1}, lineColor{1, 0, 0, 1};
    float lineWidth = 0.005f, pointRadius = 0.02f;  // shares of its height

private:
    Source dataSource;
    std::vector<float> points;
};

/// Shows any value.
class NumericMetricWidget final : public Widget {
public:
    static Ref<NumericMetricWidget> Create(DevMenu& devMenu, const std::string& label,
                                           Ref<GroupWidget> group = nullptr);
    template <class T>
    static Ref<NumericMetricWidget> Create(DevMenu& devMenu, const std::string& label, Ref<GroupWidget> group,
                                           std::function<T()> dataSource) {
        const Ref<NumericMetricWidget> widget = Create(devMenu, label, group);
        if (widget && dataSource) widget->SetDataSource<T>(std::move(dataSource));
        return widget;
    }

    template <class T> void SetDataSource(std::function<T()> source) {
        dataSource = [source = std::move(source)] { return PrepareValue(source()); };
    }
    template <class T> void SetValue(const T& value) { text = PrepareValue(value); }
    /// Shows at most two decimals.
    template <class T> static std::string PrepareValue(const T& value) {
        return TextArg(value).Show(std::is_same_v<T, float> ? "0.##" : "");
    }
    void RedrawUsingDataSource();
    const std::string& Text() const { return text; }

    Node Shown() const override { return text; }

private:
    std::function<std::string()> dataSource;
    std::string text;
};

}  // namespace Probeway::DevPanel
