#pragma once
#include <optional>
#include <string>

namespace Probeway::DevPanel {

// What a tester typed. None when it is no number, not finite or too large.

/// With a point or a comma.
std::optional<float> ReadDecimal(const std::string& text);
std::optional<int> ReadWhole(const std::string& text);

}  // namespace Probeway::DevPanel
