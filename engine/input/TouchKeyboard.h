#pragma once
#include <algorithm>
#include <memory>
#include <string>
#include <string_view>

namespace engine {

/// The device's keyboard as the game holds it: it writes one line of text until it is closed. Where keys are
/// always at hand, as on a desktop, it is the player's typing.
class TouchKeyboard {
public:
    /// The keyboard now writes here and no longer to whoever had it before. `limit` in characters, 0 for none.
    static std::shared_ptr<TouchKeyboard> Open(std::string text, int limit = 0);
    /// Null when nobody writes.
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
    bool isCalled = true;     // its keys shall come to the screen, where there are no others

    // ---- for whoever reads the keys ----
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
