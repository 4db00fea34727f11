#pragma once
#include "devpanel/Widgets/GroupWidget.h"

namespace Probeway::DevPanel {

/// A text field.
class InputWidget : public Widget {
public:
    static Ref<InputWidget> Create(DevMenu& devMenu, const std::string& label, const std::string& placeholder = "",
                                   const std::string& text = "",
                                   Callback<const std::string&> onValueChangeCallback = {},
                                   Ref<GroupWidget> group = nullptr);

    /// Raised when an edit has ended, not after each letter.
    Event<const std::string&> OnValueChanged;
    std::string text, placeholderText;
    Color textColor{1, 1, 1, 1}, placeholderColor{1, 1, 1, 0.5f};

    /// To be called with the new text when an edit has ended.
    void EndEdit(const std::string& written);

    Node Shown() const override { return text; }
    void Enter(const std::string& value) override { EndEdit(value); }
};

/// Monospaced letters are for tables.
enum class FontStyle : uint8_t { Proportional, Monospaced };

/// Shows a longer text. With `richText`, marks for colours work and the text cannot be edited.
class TextFieldWidget final : public InputWidget {
public:
    static Ref<TextFieldWidget> Create(DevMenu& devMenu, const std::string& label, const std::string& placeholder = "",
                                       const std::string& text = "",
                                       Callback<const std::string&> onValueChangeCallback = {},
                                       Ref<GroupWidget> group = nullptr);

    FontStyle fontStyle = FontStyle::Proportional;
    float textSize = 60;       // in units of a screen that is 2160 high
    bool textBestFit = false;  // rich text: smaller letters if a line would not fit
    bool richText = false;

    void Enter(const std::string& value) override;
};

}  // namespace Probeway::DevPanel
