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
    uint32_t solidCount = 0;  // the first so many of `triangles` belong to shapes that are not see-through
    std::vector<Part> parts;
    std::vector<NodeBox> boxes;     // moved with their nodes, they contain the model in every pose
    std::vector<MeltedSkin> skins;  // kept for colouring
    std::vector<float> heights;  // of each vertex within its shape, 0 to 1, for shapes with a colour gradient; else 1
};

/// Red, green and blue as written in the palette. Alpha is the share of light that reaches the vertex; less in corners.
using VertexColor = std::array<uint8_t, 4>;

ModelMesh BuildModel(const Recipe& recipe, Detail detail);
std::vector<VertexColor> ColorModel(const Recipe& recipe, const ModelMesh& mesh, const ColorSet* set);

}  // namespace engine
