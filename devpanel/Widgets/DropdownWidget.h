#pragma once
#include "devpanel/Widgets/GroupWidget.h"

namespace Probeway::DevPanel {

/// Lets the tester choose from a list that opens on top of the page.
class DropdownWidget final : public Widget {
public:
    static Ref<DropdownWidget> Create(DevMenu& devMenu, const std::string& label,
                                      Callback<int> onValueSelectedCallback = {}, Ref<GroupWidget> group = nullptr,
                                      const std::vector<std::string>& options = {});

    Event<int> OnValueChanged;  // only when another entry was selected
    Event<> OnOpened;           // the page can fill the list now
    Event<int> OnSelected;      // the tester has selected an entry, perhaps the same again
    Event<> OnClosed;           // the list has closed

    int SelectedIndex() const { return selectedIndex; }
    void SetSelectedIndex(int index);
    void SelectWithoutNotify(int index) { selectedIndex = index; }
    /// No value when the index is invalid.
    std::optional<std::string> SelectedValue() const;
    const std::vector<std::string>& Options() const { return options; }
    void SetOptions(std::vector<std::string> texts) { options = std::move(texts); }

    bool IsListShown() const { return isListShown; }
    bool isOpenedOnSelectedItem = true;

    // ---- what fingers do ----
    void Open();
    void Pick(int index);
    void Close();

    Node Shown() const override { return SelectedValue().value_or(""); }
    /// Takes the text of an entry or its index.
    void Enter(const std::string& value) override;

private:
    std::vector<std::string> options;
    int selectedIndex = 0;
    bool isListShown = false, isSelected = false;
};

}  // namespace Probeway::DevPanel
