#pragma once

#include <string>
#include <vector>

namespace engine {

/// Lets scripts and testers control the simulated services, with commands such as "ads offline", "store defers" or
/// "network off". Returns an empty text on success; otherwise what is wrong and which commands there are.
std::string RunServiceCommand(const std::vector<std::string>& words);

}  // namespace engine
