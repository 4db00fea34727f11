#include "engine/input/TouchKeyboard.h"

#include <utility>

#include "engine/core/Text.h"

namespace engine {

namespace {

std::weak_ptr<TouchKeyboard>& KeyboardInUse() {
    static std::weak_ptr<TouchKeyboard> current;
    return current;
}

}  // namespace

std::shared_ptr<TouchKeyboard> TouchKeyboard::Open(std::string text, int limit) {
    const auto keyboard = std::make_shared<TouchKeyboard>();
    keyboard->text = limit > 0 ? Utf8Cut(text, limit) : std::move(text);
    keyboard->limit = limit;
    KeyboardInUse() = keyboard;
    return keyboard;
}

std::shared_ptr<TouchKeyboard> TouchKeyboard::Current() { return KeyboardInUse().lock(); }

void TouchKeyboard::Close() {
    if (IsOpen()) KeyboardInUse().reset();
}

void TouchKeyboard::Type(std::string_view letters) {
    const std::shared_ptr<TouchKeyboard> keyboard = Current();
    if (!keyboard) return;
    if (std::exchange(keyboard->isSelected, false)) keyboard->text.clear();
    for (const char letter : letters)
        if (static_cast<unsigned char>(letter) >= ' ') keyboard->text += letter;
    if (keyboard->limit > 0) keyboard->text = Utf8Cut(keyboard->text, keyboard->limit);
}

void TouchKeyboard::Erase() {
    if (const std::shared_ptr<TouchKeyboard> keyboard = Current())
        keyboard->text =
            std::exchange(keyboard->isSelected, false) ? "" : Utf8Cut(keyboard->text, Utf8Length(keyboard->text) - 1);
}

void TouchKeyboard::Confirm() {
    if (const std::shared_ptr<TouchKeyboard> keyboard = Current()) {
        keyboard->isDone = true;
        keyboard->Close();
    }
}

}  // namespace engine
