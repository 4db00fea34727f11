#pragma once
#include <string>

struct ImDrawList;

namespace Probeway::DevPanel {

// Both show <color=#RRGGBB> and <color=orange>, and leave out other marks.

/// At the cursor. Lines break only where the text does.
void MarkedText(const std::string& text);
/// Of its longest line, in the letters that MarkedText() would use now.
float MarkedTextWidth(const std::string& text);
/// One line in letters of that size, anywhere on the screen.
void MarkedTextAt(ImDrawList& list, std::pair<float, float> place, float letters, const std::string& text);

}  // namespace Probeway::DevPanel
