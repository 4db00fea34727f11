#include "engine/ui/TextField.h"

#include <cmath>

#include "engine/core/Clock.h"
#include "engine/core/Text.h"
#include "engine/ui/WidgetLook.h"

namespace engine {

void TextField::SetText(const std::string& newText, bool isSilent) {
    const std::string cut = limit > 0 ? Utf8Cut(newText, limit) : newText;
    if (IsFocused()) keyboard->text = cut;
    if (cut == text) return;
    text = cut;
    if (!isSilent) onChanged.Raise(text);
}

void TextField::Focus() {
    if (!interactable || IsFocused()) return;
    keyboard = TouchKeyboard::Open(text, limit);
    keyboard->isSelected = !text.empty();
    focusedAt = Time::RealNow();
}

void TextField::Unfocus() {
    if (keyboard) keyboard->Close();
    keyboard.reset();
}

void TextField::OnFrame() {
    if (!keyboard) return;
    if (keyboard->text != text) SetText(keyboard->text);
    if (!keyboard || keyboard->IsOpen()) return;
    const bool isDone = keyboard->isDone;
    keyboard.reset();
    if (isDone) onConfirmed.Raise(text);
}

void TextField::Paint(Painter& painter, Area area) {
    const bool isCaretSeen = std::fmod(Time::RealNow() - focusedAt, 1.0) < 0.55;
    WidgetLook::Get().PaintTextField(painter, area, *this, isCaretSeen);
}

REGISTER(TextField, Graphic)

}  // namespace engine
