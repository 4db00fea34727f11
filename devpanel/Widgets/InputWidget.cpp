/*
 * Creates buttons and text fields and handles the end of an edit. The two kinds of field share
 * CreateInput, which fills in the texts before it adds the listener. Later edits go through
 * EndEdit, whether they come from the field or from Enter, so text and event stay together.
 * TextFieldWidget adds one rule: rich text refuses typed input.
 */
#include "devpanel/Widgets/InputWidget.h"

#include "devpanel/Widgets/ButtonWidget.h"
#include "devpanel/Widgets/Create.h"

namespace Probeway::DevPanel {

REGISTER(Probeway::DevPanel::ButtonWidget, Probeway::DevPanel::Widget)
REGISTER(Probeway::DevPanel::InputWidget, Probeway::DevPanel::Widget)
REGISTER(Probeway::DevPanel::TextFieldWidget, Probeway::DevPanel::InputWidget)

Ref<ButtonWidget> ButtonWidget::Create(DevMenu& devMenu, const std::string& label, const std::string& caption,
                                       Callback<> onClickCallback, Ref<GroupWidget> group) {
    // The lambda runs inside CreateWidget, before it returns, so capturing the parameters by
    // reference is fine.
    return CreateWidget<ButtonWidget>(devMenu, label, group, [&](ButtonWidget& widget) {
        widget.caption = caption;
        widget.OnClick.Add(onClickCallback);
    });
}

// A template, so that the caller gets its own type back and CreateWidget makes an object of
// exactly that class.
template <class T>
static Ref<T> CreateInput(DevMenu& devMenu, const std::string& label, const std::string& placeholder,
                          const std::string& text, const Callback<const std::string&>& callback,
                          const Ref<GroupWidget>& group) {
    return CreateWidget<T>(devMenu, label, group, [&](T& widget) {
        widget.placeholderText = placeholder;
        // Assigned directly and not through EndEdit, so the initial text raises no OnValueChanged.
        widget.text = text;
        widget.OnValueChanged.Add(callback);
    });
}

Ref<InputWidget> InputWidget::Create(DevMenu& devMenu, const std::string& label, const std::string& placeholder,
                                     const std::string& text, Callback<const std::string&> onValueChangeCallback,
                                     Ref<GroupWidget> group) {
    return CreateInput<InputWidget>(devMenu, label, placeholder, text, onValueChangeCallback, group);
}

void InputWidget::EndEdit(const std::string& written) {
    // Stored before the event, so a listener that reads text finds the new value. Unlike the
    // dropdown, this also raises the event when the text is the same as before.
    text = written;
    OnValueChanged.Raise(written);
}

Ref<TextFieldWidget> TextFieldWidget::Create(DevMenu& devMenu, const std::string& label, const std::string& placeholder,
                                             const std::string& text,
                                             Callback<const std::string&> onValueChangeCallback,
                                             Ref<GroupWidget> group) {
    return CreateInput<TextFieldWidget>(devMenu, label, placeholder, text, onValueChangeCallback, group);
}

void TextFieldWidget::Enter(const std::string& value) {
    // Throws before EndEdit, so the shown text stays and no listener is called; the caller learns
    // why from the message.
    if (richText) throw std::runtime_error("is only for reading");
    EndEdit(value);
}

}  // namespace Probeway::DevPanel
