/*
 * Runs the list through opening, picking and closing, and raises the events in that order. Pick
 * only notes the choice and moves the index; OnSelected waits until Close. Enter takes typed text
 * through the same steps, so listeners see no difference from a finger.
 */
#include "devpanel/Widgets/DropdownWidget.h"

#include "devpanel/Widgets/Create.h"
#include "devpanel/Widgets/Numbers.h"

namespace Probeway::DevPanel {

REGISTER(Probeway::DevPanel::DropdownWidget, Probeway::DevPanel::Widget)

Ref<DropdownWidget> DropdownWidget::Create(DevMenu& devMenu, const std::string& label,
                                           Callback<int> onValueSelectedCallback, Ref<GroupWidget> group,
                                           const std::vector<std::string>& options) {
    return CreateWidget<DropdownWidget>(devMenu, label, group, [&](DropdownWidget& widget) {
        widget.SetOptions(options);
        widget.OnSelected.Add(onValueSelectedCallback);
    });
}

void DropdownWidget::SetSelectedIndex(int index) {
    // The same index raises no OnValueChanged, but Pick has already set isSelected, so Close still
    // raises OnSelected.
    if (index == selectedIndex) return;
    selectedIndex = index;
    OnValueChanged.Raise(index);
}

std::optional<std::string> DropdownWidget::SelectedValue() const {
    // The index may be out of range, because neither setter checks it and SetOptions leaves it
    // alone.
    if (selectedIndex < 0 || selectedIndex >= int(options.size())) return std::nullopt;
    return options[size_t(selectedIndex)];
}

void DropdownWidget::Open() {
    if (std::exchange(isListShown, true)) return;
    isSelected = false;
    OnOpened.Raise();
}

void DropdownWidget::Pick(int index) {
    isSelected = true;
    SetSelectedIndex(index);
}

void DropdownWidget::Close() {
    // Cleared before the events, so listeners already see the list as closed. A second Close
    // raises nothing.
    if (!std::exchange(isListShown, false)) return;
    if (isSelected) OnSelected.Raise(selectedIndex);
    OnClosed.Raise();
}

void DropdownWidget::Enter(const std::string& value) {
    // Opens before searching, because listeners of OnOpened may fill the options.
    Open();
    const auto named = std::find(options.begin(), options.end(), value);
    // Text wins over index: with options 10, 20, 1 the input "1" picks index 2, while "0" matches
    // no text and picks index 0.
    const int index = named != options.end() ? int(named - options.begin()) : ReadWhole(value).value_or(-1);
    const bool isThere = index >= 0 && index < int(options.size());
    if (isThere) Pick(index);
    // Closes before the throw, so a wrong value does not leave the list open.
    Close();
    if (!isThere) throw std::runtime_error("has no '" + value + "'; it has: " + Join(options, ", "));
}

}  // namespace Probeway::DevPanel
