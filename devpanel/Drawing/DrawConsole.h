#pragma once

namespace Probeway::DevPanel {

class LogsWidget;

/// Fills the rest of its page.
void DrawConsole(LogsWidget& widget);

}  // namespace Probeway::DevPanel
