#pragma once
#include "engine/render/MeltedSkin.h"

namespace engine {

/// Like MeltSkin() and ColorSkin(), but keeps the results on disk, in the user's cache folder. The key of each result
/// is a hash of everything that it depends on, so the cache need not be cleared when recipes change.
MeltedSkin LoadOrMeltSkin(const Recipe& recipe, const std::string& skin, float coarseness);
std::vector<Vec3> LoadOrColorSkin(const Recipe& recipe, const std::string& skin, const MeltedSkin& mesh,
                                  const ColorSet* set);

}  // namespace engine
