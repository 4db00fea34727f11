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

    /// The next letter comes after that many bytes of the text.
    void PutCaret(size_t place) { caret = place, isSelected = false; }
    size_t Caret() const { return std::min(caret, text.size()); }

    std::string text;
    int limit = 0;
    bool isSelected = false;  // all of it: what is typed next takes its place
    bool isDone = false;      // confirmed with the return key
    bool isCalled = true;     // asks for the on-screen keyboard, on devices without another

    // ---- for the code that reads the keys ----
    static void Type(std::string_view letters);
    static void Erase();
    static void EraseNext();
    /// The caret goes one letter back (-1) or on (1), or to the very start or end.
    static void Step(int way, bool toTheEnd = false);
    static void SelectAll();
    static void Confirm();

private:
    size_t caret = std::string::npos;  // behind everything
};

}  // namespace engine
