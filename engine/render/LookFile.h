#pragma once
// Reading the files of content/look. Included only by the sources of this folder that read them.
#include <nlohmann/json.hpp>
#include <string>

#include "engine/core/Math.h"

namespace engine {

using LookJson = nlohmann::ordered_json;

/// Throws with the file's name when it is missing or damaged: without these files there is no game to show.
LookJson ReadLookFile(const std::string& name);
Vec3 LookVec3(const LookJson& list, Vec3 missing = Vec3(0));

}  // namespace engine
