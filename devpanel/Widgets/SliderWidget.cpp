#include "devpanel/Widgets/SliderWidget.h"

#include "devpanel/Widgets/Create.h"
#include "devpanel/Widgets/Numbers.h"

namespace Probeway::DevPanel {

REGISTER(Probeway::DevPanel::SliderWidget, Probeway::DevPanel::Widget)
REGISTER(Probeway::DevPanel::SliderIntWidget, Probeway::DevPanel::Widget)

static float NumberFor(const std::string& text) {
    const std::optional<float> number = ReadDecimal(text);
    if (!number) throw std::runtime_error("takes a number, not '" + text + "'");
    return *number;
}

// ---- decimal numbers ----

Ref<SliderWidget> SliderWidget::Create(DevMenu& devMenu, const std::string& label, float min, float max, float value,
                                       Callback<float> onValueChangeCallback, Ref<GroupWidget> group) {
    return CreateWidget<SliderWidget>(devMenu, label, group, [&](SliderWidget& widget) {
        widget.SetRange(min, max);
        widget.SetValue(value);
        widget.OnValueChanged.Add(onValueChangeCallback);
    });
}

void SliderWidget::SetValue(float wanted) {
    const float before = value;
    SetValueWithoutNotify(wanted);
    if (value != before) OnValueChanged.Raise(value);
}

void SliderWidget::SetValueWithoutNotify(float wanted) {
    if (std::isnan(wanted)) return;
    value = std::max(minValue, std::min(wanted, maxValue));
}

void SliderWidget::SetRange(float min, float max) {
    minValue = min, maxValue = max;
    SetValueWithoutNotify(value);
}

void SliderWidget::Enter(const std::string& text) { SetValue(NumberFor(text)); }

// ---- whole numbers ----

Ref<SliderIntWidget> SliderIntWidget::Create(DevMenu& devMenu, const std::string& label, int min, int max, int value,
                                             Callback<int> onValueChangeCallback, Ref<GroupWidget> group) {
    return CreateWidget<SliderIntWidget>(devMenu, label, group, [&](SliderIntWidget& widget) {
        widget.SetRange(min, max);
        widget.SetValue(float(value));
        widget.OnValueChanged.Add(onValueChangeCallback);
    });
}

void SliderIntWidget::SetValue(float wanted) {
    const int before = value;
    SetValueWithoutNotify(wanted);
    if (value != before) OnValueChanged.Raise(value);
}

void SliderIntWidget::SetValueWithoutNotify(float wanted) {
    if (std::isnan(wanted)) return;
    value = int(std::max(float(minValue), std::min(wanted, float(maxValue))));
}

void SliderIntWidget::SetRange(int min, int max) {
    minValue = min, maxValue = max;
    SetValueWithoutNotify(float(value));
}

void SliderIntWidget::Enter(const std::string& text) { SetValue(NumberFor(text)); }

}  // namespace Probeway::DevPanel
