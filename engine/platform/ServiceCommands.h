#pragma once

#include <string>
#include <vector>

namespace engine {

/// How scripts and testers decide what the outside services do: "ads offline", "store defers",
/// "network off". Answers what is wrong and what is known, or nothing when it was done.
std::string RunServiceCommand(const std::vector<std::string>& words);

}  // namespace engine
