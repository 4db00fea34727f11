#pragma once
#include <stdexcept>
#include <string>

namespace Probeway::DevPanel {

/// "on" or "off", as scripts write it.
inline bool ReadOnOff(const std::string& word) {
    if (word != "on" && word != "off") throw std::runtime_error("takes 'on' or 'off', not '" + word + "'");
    return word == "on";
}

}  // namespace Probeway::DevPanel
