#pragma once
#include <string>

namespace Probeway::DevPanel {

/// Shows <color=#RRGGBB> and <color=orange>, and leaves out other marks. Lines break only where the text has them.
void MarkedText(const std::string& text);

}  // namespace Probeway::DevPanel
