#pragma once

namespace Probeway::DevPanel {

class LogsWidget;

/// Draws the console, which fills the rest of its page.
void DrawConsole(LogsWidget& widget);

}  // namespace Probeway::DevPanel
