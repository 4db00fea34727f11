/*
 * Holds the behaviour of three controls: an on/off switch, a choice from a list and a colour. In
 * each, Enter turns a text into a value, throws when it cannot, and otherwise goes through the
 * same setter as other callers, so the listeners hear of it. The setters store the new value
 * before they raise events, so a listener that asks the widget gets the new state.
 */
#include "devpanel/Widgets/SwitchWidget.h"

#include "devpanel/Widgets/Create.h"
#include "devpanel/Widgets/OnOff.h"

namespace Probeway::DevPanel {

REGISTER(Probeway::DevPanel::TumblerWidget, Probeway::DevPanel::Widget)
REGISTER(Probeway::DevPanel::SwitchWidget, Probeway::DevPanel::Widget)
REGISTER(Probeway::DevPanel::ColorWidget, Probeway::DevPanel::Widget)

// ---- on or off ----

Ref<TumblerWidget> TumblerWidget::Create(DevMenu& devMenu, const std::string& label, bool value,
                                         Callback<bool> onValueChangeCallback, Ref<GroupWidget> group) {
    return CreateWidget<TumblerWidget>(devMenu, label, group, [&](TumblerWidget& widget) {
        // Set silently and before the listener is added, so creation does not trigger the
        // callback.
        widget.SetValueWithoutNotify(value);
        widget.OnValueChanged.Add(onValueChangeCallback);
    });
}

void TumblerWidget::SetValue(bool value) {
    isOn = value;
    OnValueChanged.Raise(value);
}

void TumblerWidget::Enter(const std::string& value) { SetValue(ReadOnOff(value)); }

// ---- one of a few ----

Ref<SwitchWidget> SwitchWidget::Create(DevMenu& devMenu, const std::string& label,
                                       Callback<int, const std::string&> onChangeCallback, Ref<GroupWidget> group,
                                       const std::vector<std::string>& options) {
    return CreateWidget<SwitchWidget>(devMenu, label, group, [&](SwitchWidget& widget) {
        widget.SetOptions(options);
        widget.OnChanged.Add(onChangeCallback);
    });
}

void SwitchWidget::SetOptions(std::vector<std::string> texts) {
    options = std::move(texts);
    // An old index could point at a different text in the new list. No event is raised for this.
    current = -1;
}

void SwitchWidget::SetSelectedIndex(int index) {
    // The index is not checked here. One outside the list counts as no selection, and the
    // listeners then get an empty text.
    current = index;
    const std::string option = SelectedValue().value_or("");
    OnChanged.Raise(current, option);
    OnValueChanged.Raise(option);
    OnIndexChanged.Raise(current);
}

std::optional<std::string> SwitchWidget::SelectedValue() const {
    if (current < 0 || current >= int(options.size())) return std::nullopt;
    return options[size_t(current)];
}

void SwitchWidget::SetSelectedValue(const std::string& text) {
    // When a text occurs twice, the first one is selected.
    const auto found = std::find(options.begin(), options.end(), text);
    SetSelectedIndex(found == options.end() ? -1 : int(found - options.begin()));
}

void SwitchWidget::GoLeft() {
    const int last = int(options.size()) - 1;
    // Wraps around: with three options, 0 leads to 2, and so does -1, when nothing is selected.
    // The minimum brings an index beyond the list back to the last option.
    SetSelectedIndex(current - 1 < 0 ? last : std::min(current - 1, last));
}
void SwitchWidget::GoRight() { SetSelectedIndex(current + 1 < int(options.size()) ? current + 1 : 0); }

void SwitchWidget::Enter(const std::string& value) {
    // Checked first, because SetSelectedValue would answer an unknown text by clearing the
    // selection.
    if (!Contains(options, value)) throw std::runtime_error("has no '" + value + "'; it has: " + Join(options, ", "));
    SetSelectedValue(value);
}

// ---- colours ----

Ref<ColorWidget> ColorWidget::Create(DevMenu& devMenu, const std::string& label, Callback<Color> onColorChangeCallback,
                                     Ref<GroupWidget> group) {
    return CreateWidget<ColorWidget>(devMenu, label, group,
                                     [&](ColorWidget& widget) { widget.OnColorChanged.Add(onColorChangeCallback); });
}

void ColorWidget::SetCurrentColor(Color wanted) {
    if (wanted == color) return;
    color = wanted;
    OnColorChanged.Raise(color);
}

Node ColorWidget::Shown() const { return HexOf(color); }

void ColorWidget::Enter(const std::string& value) {
    Color wanted;
    RecordReading reading;
    // Uses the reader that also reads colour fields of records. It reports problems in
    // `reading.faults`, and `wanted` is used only when there are none.
    TypeOfField<Color>()->read(Node(value), &wanted, reading);
    if (!reading.faults.empty()) throw std::runtime_error("takes a colour such as #RRGGBBAA, not '" + value + "'");
    SetCurrentColor(wanted);
}

}  // namespace Probeway::DevPanel
