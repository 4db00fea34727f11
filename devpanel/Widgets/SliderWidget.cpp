/*
 * Keeps a number within two bounds and reports when it really changes. Values from code and from
 * typed text both end in SetValueWithoutNotify, the one place that limits them. Both Create
 * functions go through one template, which gives the new widget its range, its value and its
 * listener in that order.
 */
#include "devpanel/Widgets/SliderWidget.h"

#include "devpanel/Widgets/Create.h"
#include "devpanel/Widgets/Numbers.h"

namespace Probeway::DevPanel {

REGISTER(Probeway::DevPanel::SliderWidget, Probeway::DevPanel::Widget)
REGISTER(Probeway::DevPanel::SliderIntWidget, Probeway::DevPanel::Widget)

template <class Number> void RangeWidget<Number>::SetValue(float wanted) {
    // Compares what is stored, not what was asked for: with whole numbers, going from 7 to 7.9
    // stores 7 again and raises nothing.
    const Number before = value;
    SetValueWithoutNotify(wanted);
    if (value != before) OnValueChanged.Raise(value);
}

template <class Number> void RangeWidget<Number>::SetValueWithoutNotify(float wanted) {
    // NaN would slip through the comparisons below and has no whole number to convert to, so the
    // old value stays.
    if (std::isnan(wanted)) return;
    value = Number(std::max(float(minValue), std::min(wanted, float(maxValue))));
}

template <class Number> void RangeWidget<Number>::SetRange(Number min, Number max) {
    minValue = min, maxValue = max;
    // A narrower range may move the value; that raises no event.
    SetValueWithoutNotify(float(value));
}

template <class Number> void RangeWidget<Number>::Enter(const std::string& text) {
    const std::optional<float> number = ReadDecimal(text);
    if (!number) throw std::runtime_error("takes a number, not '" + text + "'");
    SetValue(*number);
}

// The member functions are defined in this file, so each number type in use must be instantiated
// here.
template class RangeWidget<float>;
template class RangeWidget<int>;

template <class Slider, class Number>
static Ref<Slider> CreateSlider(DevMenu& devMenu, const std::string& label, Number min, Number max, Number value,
                                const Callback<Number>& onChange, const Ref<GroupWidget>& group) {
    return CreateWidget<Slider>(devMenu, label, group, [&](Slider& widget) {
        // The range comes first: with the default bounds 0 and 1, a value of 50 would be cut to 1.
        // The listener comes last, so it does not hear of the starting value.
        widget.SetRange(min, max);
        widget.SetValue(float(value));
        widget.OnValueChanged.Add(onChange);
    });
}

Ref<SliderWidget> SliderWidget::Create(DevMenu& devMenu, const std::string& label, float min, float max, float value,
                                       Callback<float> onValueChangeCallback, Ref<GroupWidget> group) {
    return CreateSlider<SliderWidget>(devMenu, label, min, max, value, onValueChangeCallback, group);
}

Ref<SliderIntWidget> SliderIntWidget::Create(DevMenu& devMenu, const std::string& label, int min, int max, int value,
                                             Callback<int> onValueChangeCallback, Ref<GroupWidget> group) {
    return CreateSlider<SliderIntWidget>(devMenu, label, min, max, value, onValueChangeCallback, group);
}

}  // namespace Probeway::DevPanel
