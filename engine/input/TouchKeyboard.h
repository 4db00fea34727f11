#pragma once
#include <algorithm>
#include <memory>
#include <string>
#include <string_view>

namespace engine {

/// One line of text that the player is typing, until it is closed. On a touch screen the device shows its keyboard for
/// it; on a desktop the real keys write into it.
class TouchKeyboard {
public:
    /// Opens a new line, which receives the keys from now on. A line that was open before receives no more. `limit` in
    /// characters, 0 for none.
    static std::shared_ptr<TouchKeyboard> Open(std::string text, int limit = 0);
    /// The line that receives the keys; null when none is open.
    static std::shared_ptr<TouchKeyboard> Current();
    void Close();
    bool IsOpen() const { return Current().get() == this; }

    /// Puts the caret after that many bytes of the text.
    void PutCaret(size_t place) { caret = place, isSelected = false; }
    size_t Caret() const { return std::min(caret, text.size()); }

    std::string text;
    int limit = 0;
    bool isSelected = false;  // the whole text is selected: the next letter replaces it
    bool isDone = false;      // confirmed with the return key
    bool isCalled = true;     // asks for the on-screen keyboard, on devices without another

    // ---- for the code that reads the keys ----
    static void Type(std::string_view letters);
    static void Erase();
    static void EraseNext();
    /// Moves the caret one letter back (-1) or on (1), or with `toTheEnd` to the start or end of the text.
    static void Step(int way, bool toTheEnd = false);
    static void SelectAll();
    static void Confirm();

private:
    size_t caret = std::string::npos;  // at the end of the text
};

}  // namespace engine
