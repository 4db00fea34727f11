#pragma once
#include <optional>
#include <string>

namespace Probeway::DevPanel {

// Read a number that a tester has typed. No value when it is no number, not finite or too large.

/// Accepts a decimal point or comma.
std::optional<float> ReadDecimal(const std::string& text);
std::optional<int> ReadWhole(const std::string& text);

}  // namespace Probeway::DevPanel
