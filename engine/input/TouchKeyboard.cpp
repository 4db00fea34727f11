#include "engine/input/TouchKeyboard.h"

#include <algorithm>
#include <utility>

#include "engine/core/Text.h"

namespace engine {

namespace {

std::weak_ptr<TouchKeyboard>& KeyboardInUse() {
    static std::weak_ptr<TouchKeyboard> current;
    return current;
}

/// The place one letter before (`way` -1) or after (1) the given one. Places are counted in bytes.
size_t NextLetter(const std::string& text, size_t place, int way) {
    const auto isInside = [&] { return place > 0 && place < text.size() && (text[place] & 0xC0) == 0x80; };
    if (way < 0 && place > 0) --place;
    if (way > 0 && place < text.size()) ++place;
    while (isInside()) way < 0 ? --place : ++place;
    return place;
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
    std::string& text = keyboard->text;
    if (std::exchange(keyboard->isSelected, false)) text.clear();
    std::string added;
    for (const char letter : letters)
        if (static_cast<unsigned char>(letter) >= ' ') added += letter;
    if (keyboard->limit > 0) added = Utf8Cut(added, std::max(keyboard->limit - Utf8Length(text), 0));
    const size_t place = keyboard->Caret();
    text.insert(place, added);
    keyboard->caret = place + added.size();
}

void TouchKeyboard::Erase() {
    const std::shared_ptr<TouchKeyboard> keyboard = Current();
    if (!keyboard) return;
    if (!keyboard->isSelected && keyboard->Caret() == 0) return;
    if (!keyboard->isSelected) Step(-1);
    EraseNext();
}

void TouchKeyboard::EraseNext() {
    const std::shared_ptr<TouchKeyboard> keyboard = Current();
    if (!keyboard) return;
    std::string& text = keyboard->text;
    if (std::exchange(keyboard->isSelected, false)) return text.clear();
    const size_t place = keyboard->Caret();
    text.erase(place, NextLetter(text, place, 1) - place);
}

void TouchKeyboard::Step(int way, bool toTheEnd) {
    const std::shared_ptr<TouchKeyboard> keyboard = Current();
    if (!keyboard) return;
    const bool leavesSelection = std::exchange(keyboard->isSelected, false);
    keyboard->caret = toTheEnd || leavesSelection ? (way < 0 ? 0 : keyboard->text.size())
                                                  : NextLetter(keyboard->text, keyboard->Caret(), way);
}

void TouchKeyboard::SelectAll() {
    if (const std::shared_ptr<TouchKeyboard> keyboard = Current()) keyboard->isSelected = !keyboard->text.empty();
}

void TouchKeyboard::Confirm() {
    if (const std::shared_ptr<TouchKeyboard> keyboard = Current()) {
        keyboard->isDone = true;
        keyboard->Close();
    }
}

}  // namespace engine
