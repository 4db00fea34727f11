/*
 * Declares three controls whose value can be set by code, by the panel or by a text from a script.
 * They differ in when they raise events: the tumbler and the switch do so on every notifying call,
 * the colour only when it changes. The tumbler and the switch also have a silent way to set the
 * value, for callers that must not trigger the listeners.
 */
#pragma once
#include "devpanel/Widgets/GroupWidget.h"

namespace Probeway::DevPanel {

/// On or off.
class TumblerWidget final : public Widget {
public:
    static Ref<TumblerWidget> Create(DevMenu& devMenu, const std::string& label, bool value = false,
                                     Callback<bool> onValueChangeCallback = {}, Ref<GroupWidget> group = nullptr);

    Event<bool> OnValueChanged;
    bool Value() const { return isOn; }
    /// Raises the event even if the value does not change.
    void SetValue(bool value);
    void SetValueWithoutNotify(bool value) { isOn = value; }
    void Toggle() { SetValue(!isOn); }
    Color colorOn{0.30f, 0.70f, 0.35f, 1}, colorOff{0.32f, 0.30f, 0.33f, 1};

    Node Shown() const override { return isOn ? "on" : "off"; }
    void Enter(const std::string& value) override;

private:
    bool isOn = false;
};

/// Lets the tester choose one of a few options with an arrow on each side.
class SwitchWidget final : public Widget {
public:
    static Ref<SwitchWidget> Create(DevMenu& devMenu, const std::string& label,
                                    Callback<int, const std::string&> onChangeCallback = {},
                                    Ref<GroupWidget> group = nullptr, const std::vector<std::string>& options = {});

    // One selection raises all three events: first this one, then OnValueChanged, then
    // OnIndexChanged. They differ only in what they pass on.
    Event<int, const std::string&> OnChanged;
    Event<int> OnIndexChanged;
    Event<const std::string&> OnValueChanged;

    /// Afterwards no option is selected.
    void SetOptions(std::vector<std::string> texts);
    const std::vector<std::string>& Options() const { return options; }
    int SelectedIndex() const { return current; }
    void SetSelectedIndex(int index);
    // Takes any index unchecked, as SetSelectedIndex does; SelectedValue is where the bounds are
    // tested.
    void SelectWithoutNotify(int index) { current = index; }
    // Empty when the index lies outside the options, which includes the -1 of a fresh widget.
    std::optional<std::string> SelectedValue() const;
    /// Selects nothing when the text is no option.
    void SetSelectedValue(const std::string& text);
    void GoLeft();
    void GoRight();

    Node Shown() const override { return SelectedValue().value_or(""); }
    void Enter(const std::string& value) override;

private:
    std::vector<std::string> options;
    // -1 stands for no selection.
    int current = -1;
};

// Holds a colour, white at first. Setting the colour it already has does nothing, so a listener
// may set it again without starting an endless round.
class ColorWidget final : public Widget {
public:
    static Ref<ColorWidget> Create(DevMenu& devMenu, const std::string& label,
                                   Callback<Color> onColorChangeCallback = {}, Ref<GroupWidget> group = nullptr);

    Event<Color> OnColorChanged;
    Color CurrentColor() const { return color; }
    void SetCurrentColor(Color wanted);

    Node Shown() const override;
    /// "#RRGGBB" or "#RRGGBBAA".
    void Enter(const std::string& value) override;

private:
    Color color{1, 1, 1, 1};
};

}  // namespace Probeway::DevPanel
