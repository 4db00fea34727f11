#pragma once
#include <string>

struct ImDrawList;

namespace Probeway::DevPanel {

// These draw text with marks such as <color=#RRGGBB> and <color=orange>. Other marks are left out.

/// Draws text at the cursor, without breaking lines.
void MarkedText(const std::string& text);
/// Width of the longest line, in the present font.
float MarkedTextWidth(const std::string& text);
/// Draws one line anywhere on the screen, in letters of that size.
void MarkedTextAt(ImDrawList& list, std::pair<float, float> place, float letters, const std::string& text);

}  // namespace Probeway::DevPanel
