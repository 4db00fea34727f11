#pragma once
#include <stdexcept>
#include <string>

namespace Probeway::DevPanel {

/// Reads "on" or "off".
inline bool ReadOnOff(const std::string& word) {
    if (word != "on" && word != "off") throw std::runtime_error("takes 'on' or 'off', not '" + word + "'");
    return word == "on";
}

}  // namespace Probeway::DevPanel
