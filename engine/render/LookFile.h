#pragma once
// Reading the files of content/look.
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Node.h"

namespace engine {

/// Throws with the file's name when it is missing or damaged: without these files there is no game to show.
Node ReadLookFile(const std::string& name);
Vec3 LookVec3(const Node& list, Vec3 missing = Vec3(0));
std::vector<std::string> LookNames(const Node& list);

}  // namespace engine
