#pragma once
#include <array>
#include <cstdint>
#include <vector>

#include "engine/render/MeltedSkin.h"
#include "engine/render/ShapeMesh.h"

namespace engine {

/// A corner as the graphics card gets it, in the model's rest pose.
struct ModelVertex {
    Vec3 position;
    std::array<int16_t, 3> normal;
    uint8_t material, blot;  // blot: how much dirt settles here
    std::array<uint8_t, 4> nodes, weights;
    std::array<int16_t, 4> sphere;  // place on the unit sphere, for eyes
};
static_assert(sizeof(ModelVertex) == 36);

/// Round the triangles of one shape or skin that move with one node, in the model's rest pose.
struct NodeBox {
    int node = 0;
    LookBounds box;
    bool isSolid = true;
};

/// A whole model in one list of triangles, the see-through ones last.
struct ModelMesh {
    struct Part {  // vertices of one shape or of one skin
        const RecipeNode* shape = nullptr;
        std::string skin;
        uint32_t first = 0, count = 0;
    };
    std::vector<ModelVertex> vertices;
    std::vector<uint32_t> triangles;
    uint32_t solidCount = 0;  // so many of `triangles` belong to solid shapes
    std::vector<Part> parts;
    std::vector<NodeBox> boxes;     // together they hold the model in every pose
    std::vector<MeltedSkin> skins;  // kept for colouring
    std::vector<float> heights;     // 0 to 1 within a shape with a run of colour, else 1
};

/// Red, green, blue as written in the palette, and in alpha the light that corners let in.
using VertexColor = std::array<uint8_t, 4>;

ModelMesh BuildModel(const Recipe& recipe, Detail detail);
std::vector<VertexColor> ColorModel(const Recipe& recipe, const ModelMesh& mesh, const ColorSet* set);

}  // namespace engine
