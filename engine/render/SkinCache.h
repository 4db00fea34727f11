#pragma once
#include "engine/render/MeltedSkin.h"

namespace engine {

/// MeltSkin() and ColorSkin() with a memory on disk, in the user's cache folder. What is kept there is found
/// by everything that shaped it, so it never needs to be cleared after a change of the recipes.
MeltedSkin LoadOrMeltSkin(const Recipe& recipe, const std::string& skin, float coarseness);
std::vector<Vec3> LoadOrColorSkin(const Recipe& recipe, const std::string& skin, const MeltedSkin& mesh,
                                  const ColorSet* set);

}  // namespace engine
