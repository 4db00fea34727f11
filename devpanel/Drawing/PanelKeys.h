#pragma once

namespace Probeway::DevPanel {

/// Arrows, Tab, Backspace and the like, for whoever writes in the panel; letters come by the game's keyboard.
struct PanelKeys {
    /// For the current context.
    static void Bind();
    /// What was pressed since the last call.
    static void Take();
};

}  // namespace Probeway::DevPanel
