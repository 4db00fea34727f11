#pragma once
#include <optional>
#include <string_view>
#include <vector>

#include "engine/core/Recycled.h"
#include "engine/render/Palette.h"
#include "engine/render/Recipe.h"

namespace engine {

/// How a model's nodes differ from the recipe's rest pose. Animation clips and game code change it.
class ModelPose {
public:
    struct Node {
        Vec3 move{0};  // metres, added to the rest position (in the parent's space)
        Vec3 turn{0};  // degrees, added to the rest rotation
        Vec3 grow{1};  // factors on the rest scale
        bool isShown = true;
        /// When set, this is the node's place relative to its parent; the rest pose and the changes above do not count.
        std::optional<Mat4> place;
    };

    RecycledList<Node> nodes;  // recycled memory, because pets change their models in play

    /// Goes back to the rest pose. `isShown` and `place` are kept.
    void Reset();
};

/// One model standing in the world. Needs no window: places and sizes come from the recipe.
class Figure {
public:
    Figure() = default;
    /// An unknown model gives an empty figure, see IsEmpty(). `coat` names a coat or an outfit.
    explicit Figure(std::string_view model, std::string_view variant = {}, std::string_view coat = {});
    /// Of a recipe that lives as long as the program, such as those of LaidPiece.h; null gives an empty figure.
    explicit Figure(const Recipe* recipe, std::string_view coat = {});

    bool IsEmpty() const { return !recipe; }
    const Recipe& Source() const { return *recipe; }
    const ColorSet* Coat() const { return coat; }
    void SetCoat(std::string_view name);

    /// -1 when the model has no such node.
    int FindNode(std::string_view name) const { return recipe ? recipe->Find(name) : -1; }
    ModelPose& Pose() { return pose; }
    const ModelPose& Pose() const { return pose; }

    /// Works out the place of every node. Call it after pose or `place` changed.
    void Update();
    /// As of the last Update(); includes the model's own scale.
    const Mat4& NodeMatrix(int node) const { return world[size_t(node)]; }
    /// Hidden nodes hide those below them.
    bool IsNodeShown(int node) const { return shown[size_t(node)]; }
    /// The box in the world round the model in its rest pose.
    const LookBounds& WorldBounds() const { return bounds; }
    /// The same box, extended to parts that game code has moved out of it, such as an open door. It does not include
    /// what animation clips move.
    const LookBounds& Reach() const;
    /// The box round the model in its present pose, along the axes of `space`. It looks at every shape, so it is too
    /// slow to be called in every frame.
    LookBounds PosedBounds(const Mat4& space = Mat4(1)) const;

    /// The model's place in the world.
    Mat4 place{1};
    bool isEnabled = true;
    bool castsShadow = true;
    int layer = 0;
    float dirt = 0;             // 0 clean to 1
    float opacity = 1;          // below 1 the whole figure is see-through
    Color overlay{1, 1, 1, 0};  // laid over the whole figure; alpha is its share
    bool hasSpiralEyes = false;
    std::optional<Color> outline;  // of the focused thing

    /// For the renderer: per node the three rows of the matrix from the resting model to the world;
    /// all zero for hidden nodes, which makes their triangles vanish.
    const RecycledList<Vec4>& SkinRows() const;

    /// For the renderer: how often the figure was drawn since the last Update().
    mutable unsigned drawsAtRest = 0;
    /// For the renderer: how many more frames it is drawn without a test whether walls hide it.
    mutable unsigned drawsUnasked = 0;

private:
    const Recipe* recipe = nullptr;
    const ColorSet* coat = nullptr;
    ModelPose pose;
    RecycledList<Mat4> world;
    RecycledList<char> shown;
    mutable RecycledList<Vec4> rows;
    mutable bool areRowsKnown = false, isReachKnown = false;
    LookBounds bounds;
    mutable LookBounds reach;
};

}  // namespace engine
