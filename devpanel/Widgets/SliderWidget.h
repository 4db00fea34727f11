#pragma once
#include "devpanel/Widgets/GroupWidget.h"

namespace Probeway::DevPanel {

class SliderWidget final : public Widget {
public:
    static Ref<SliderWidget> Create(DevMenu& devMenu, const std::string& label, float min = 0, float max = 1, float value = 1,
                                    Callback<float> onValueChangeCallback = {}, Ref<GroupWidget> group = nullptr);

    Event<float> OnValueChanged;
    float Value() const { return value; }
    /// Held within the bounds; who listens hears of a change.
    void SetValue(float wanted);
    void SetValueWithoutNotify(float wanted);
    void SetRange(float min, float max);
    float MinValue() const { return minValue; }
    float MaxValue() const { return maxValue; }

    Node Shown() const override { return value; }
    void Enter(const std::string& text) override;

private:
    float value = 0, minValue = 0, maxValue = 1;
};

/// Whole numbers.
class SliderIntWidget final : public Widget {
public:
    static Ref<SliderIntWidget> Create(DevMenu& devMenu, const std::string& label, int min = 0, int max = 100, int value = 100,
                                       Callback<int> onValueChangeCallback = {}, Ref<GroupWidget> group = nullptr);

    Event<int> OnValueChanged;
    int Value() const { return value; }
    /// Cut towards zero.
    void SetValue(float wanted);
    void SetValueWithoutNotify(float wanted);
    void SetRange(int min, int max);
    int MinValue() const { return minValue; }
    int MaxValue() const { return maxValue; }

    Node Shown() const override { return value; }
    void Enter(const std::string& text) override;

private:
    int value = 0, minValue = 0, maxValue = 100;
};

}  // namespace Probeway::DevPanel
