/*
 * Copies text between the field and a TouchKeyboard that the field holds from Focus() until
 * Unfocus() or until the keyboard is found closed. Typing arrives in OnFrame(), which passes it
 * through SetText(), so onChanged is raised for it as for a text set by the game. isKnown decides
 * whether a tap selects the whole text or places the caret.
 */
#include "engine/ui/TextField.h"

#include <cmath>
#include <utility>

#include "engine/core/Clock.h"
#include "engine/core/Text.h"
#include "engine/ui/Element.h"
#include "engine/ui/Fonts.h"
#include "engine/ui/WidgetLook.h"

namespace engine {

void TextField::SetText(const std::string& newText, bool isSilent) {
    const std::string cut = limit > 0 ? Utf8Cut(newText, limit) : newText;
    // The keyboard's copy must change too, or the next OnFrame() would write its old text back.
    if (IsFocused() && keyboard->text != cut) keyboard->text = cut, keyboard->PutCaret(cut.size());
    if (cut == text) return;
    if (!IsFocused()) isKnown = false;
    text = cut;
    if (!isSilent) onChanged.Raise(text);
}

void TextField::Focus() {
    if (!interactable || IsFocused()) return;
    keyboard = TouchKeyboard::Open(text, limit);
    keyboard->isSelected = !std::exchange(isKnown, true) && !text.empty();
    focusedAt = Time::RealNow();
}

void TextField::OnPointerClick(PointerEvent& event) {
    const bool wasKnown = isKnown;
    Focus();
    if (keyboard) keyboard->isCalled = true;  // the player may have closed the on-screen keyboard
    const Ref<Element> element = Get<Element>();
    // This needs the value from before Focus(), which sets isKnown: the first tap keeps the
    // selection and places no caret.
    if (!wasKnown || !IsFocused() || !element) return;
    const auto [start, size] = WidgetLook::Get().LettersOf({0, 0, element->Size().x, element->Size().y}, *this);
    const float x = element->FromScreen(event.position).x - start;
    const char *const begin = text.data(), *const end = begin + text.size(), *at = begin;
    // The caret goes to the nearer side of a letter: with widths 10 and 12, x = 15 is left of the
    // second letter's middle at 16, so the caret lands between the two.
    for (float passed = 0; at < end;) {
        const char* next = at;
        const float width = Fonts::Get().Advance(TakeLetter(next, end)) * size;
        if (x < passed + width / 2) break;
        passed += width;
        at = next;
    }
    keyboard->PutCaret(size_t(at - begin));
    focusedAt = Time::RealNow();  // the caret's blinking starts anew, so that it is visible at once
}

void TextField::Unfocus() {
    if (keyboard) keyboard->Close();
    keyboard.reset();
}

void TextField::OnFrame() {
    if (!keyboard) return;
    if (keyboard->text != text) SetText(keyboard->text);
    // A handler of onChanged may have called Unfocus(), so the pointer is tested again.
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
