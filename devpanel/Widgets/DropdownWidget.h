#pragma once
#include "devpanel/Widgets/GroupWidget.h"

namespace Probeway::DevPanel {

/// One of a list that opens over the others.
class DropdownWidget final : public Widget {
public:
    static Ref<DropdownWidget> Create(DevMenu& devMenu, const std::string& label,
                                      Callback<int> onValueSelectedCallback = {}, Ref<GroupWidget> group = nullptr,
                                      const std::vector<std::string>& options = {});

    Event<int> OnValueChanged;  // to another one
    Event<> OnOpened;           // the time to fill the list
    Event<int> OnSelected;      // the list closes after the tester has picked one, perhaps the same again
    Event<> OnClosed;           // after that

    int SelectedIndex() const { return selectedIndex; }
    void SetSelectedIndex(int index);
    void SelectWithoutNotify(int index) { selectedIndex = index; }
    /// None when it lies outside of the list.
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
    /// A text of the list or its index.
    void Enter(const std::string& value) override;

private:
    std::vector<std::string> options;
    int selectedIndex = 0;
    bool isListShown = false, isSelected = false;
};

}  // namespace Probeway::DevPanel
