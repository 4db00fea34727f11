#pragma once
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

    std::string text;
    int limit = 0;
    bool isSelected = false;  // all of it: what is typed next takes its place
    bool isDone = false;      // confirmed with the return key

    // ---- for whoever reads the keys ----
    static void Type(std::string_view letters);
    static void Erase();
    static void Confirm();
};

}  // namespace engine
