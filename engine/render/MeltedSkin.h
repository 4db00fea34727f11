#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/render/Palette.h"
#include "engine/render/Recipe.h"

namespace engine {

/// All shapes of a recipe that share a skin name, joined into one soft mesh without seams.
/// Positions are those of the rest pose, before the recipe's scale.
struct MeltedSkin {
    struct Vertex {
        Vec3 position, normal;
        std::array<uint8_t, 4> nodes{}, weights{};  // weights add up to 255
        uint8_t shade = 255;                        // share of the light that reaches this vertex; less in corners
        uint8_t material = 0;
    };
    std::vector<Vertex> vertices;
    std::vector<uint32_t> triangles;
};

/// `coarseness` is a factor on the recipe's grid: 1 for models seen from near, about 1.5 from 2 m on.
MeltedSkin MeltSkin(const Recipe& recipe, const std::string& skin, float coarseness = 1);

/// The linear colours of a skin's vertices in a coat or outfit (null: the defaults), paint and pattern included.
std::vector<Vec3> ColorSkin(const Recipe& recipe, const std::string& skin, const MeltedSkin& mesh, const ColorSet* set);

}  // namespace engine
