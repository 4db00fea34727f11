#pragma once
#include "devpanel/Widgets/GroupWidget.h"

namespace Probeway::DevPanel {

/// A number between two bounds.
template <class Number> class RangeWidget : public Widget {
public:
    Event<Number> OnValueChanged;
    Number Value() const { return value; }
    /// Limits the value to the bounds, and for whole numbers cuts off the decimals. Raises the event when the value has
    /// changed.
    void SetValue(float wanted);
    void SetValueWithoutNotify(float wanted);
    void SetRange(Number min, Number max);
    Number MinValue() const { return minValue; }
    Number MaxValue() const { return maxValue; }

    Node Shown() const override { return value; }
    void Enter(const std::string& text) override;

private:
    Number value = 0, minValue = 0, maxValue = 1;
};

class SliderWidget final : public RangeWidget<float> {
public:
    static Ref<SliderWidget> Create(DevMenu& devMenu, const std::string& label, float min = 0, float max = 1,
                                    float value = 1, Callback<float> onValueChangeCallback = {},
                                    Ref<GroupWidget> group = nullptr);
};

/// For whole numbers.
class SliderIntWidget final : public RangeWidget<int> {
public:
    static Ref<SliderIntWidget> Create(DevMenu& devMenu, const std::string& label, int min = 0, int max = 100,
                                       int value = 100, Callback<int> onValueChangeCallback = {},
                                       Ref<GroupWidget> group = nullptr);
};

}  // namespace Probeway::DevPanel
