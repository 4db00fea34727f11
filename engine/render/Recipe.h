#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

/// An axis-aligned box; empty until something was added.
struct LookBounds {
    Vec3 low{1e9f}, high{-1e9f};
    bool IsEmpty() const { return low.x > high.x; }
    Vec3 Center() const { return IsEmpty() ? Vec3(0) : (low + high) * 0.5f; }
    Vec3 Size() const { return IsEmpty() ? Vec3(0) : high - low; }
    void Add(Vec3 point) { low = glm::min(low, point), high = glm::max(high, point); }
    /// A shape that stands at `place`.
    void Add(const struct RecipeShape& shape, const Mat4& place);
    void Add(const LookBounds& other) { low = glm::min(low, other.low), high = glm::max(high, other.high); }
    /// The box round this one after `matrix`.
    LookBounds Moved(const Mat4& matrix) const;
};

enum class ShapeKind { None, Sphere, Ellipsoid, Box, Capsule, Cylinder, Cone, Torus, Dome, Lathe, Extrude };

/// One shape of a recipe; sizes in metres, see the head of content/look/models.json.
struct RecipeShape {
    ShapeKind kind = ShapeKind::None;
    Vec3 size{0};
    Vec3 at{0}, turn{0}, stretch{1};
    float radius = 0, puff = 0, bevel = 0, arc = 0;  // arc 0: the usual one of this kind of shape
    std::vector<Vec2> points;

    /// From the shape's own space to its node's.
    Mat4 Matrix() const;
    /// The farthest reach from the shape's centre along `direction` (in the shape's own space).
    float Reach(Vec3 direction) const;
    /// How far the point (in the shape's own space) is from the surface, or a little less; negative inside.
    float Distance(Vec3 point) const;
};

struct RecipeNode {
    std::string name;
    int parent = -1;
    Vec3 position{0}, turn{0}, scale{1};
    bool isHidden = false;
    RecipeShape shape;
    std::string color, lowColor;  // lowColor: the lower end of a vertical colour gradient; empty: one colour
    int material = 0;
    std::string skin;  // shapes of one skin are melted together
    float blend = 0;
};

/// A volume that colours the melted skin its node belongs to.
struct PaintVolume {
    int node = 0;
    RecipeShape shape;
    std::string color;
    float softness = 0;
};

/// One model as it can be drawn: nodes with their shapes, in the look of one variant.
struct Recipe {
    std::string name, variant;
    float scale = 1;
    float cell = 0.01f;                  // metres; grid size of melted skins, before `scale`
    std::vector<std::string> fineSkins;  // names of thin skins, which need a finer grid
    bool castsShadow = true;
    bool isWall = false;    // the shadows of other things end at it
    float seenFrom = 1e9f;  // metres; farther away it is not drawn. For small things of which there are many
    bool wearsPattern = false;
    std::string clips, set, slot, wearer;  // set: the only coat it has, or empty
    std::vector<std::string> mounts;       // nodes of the wearer that carry it
    std::vector<std::string> hides,
        stills;                     // nodes of the wearer that are hidden under it, and nodes that it keeps at rest
    std::vector<RecipeNode> nodes;  // parents first
    /// Further shapes without a name or a motion of their own, fixed to the first node.
    std::vector<RecipeNode> fixtures;
    std::vector<PaintVolume> paint;
    std::vector<Mat4> rest;        // every node's place in the model, scale included
    std::vector<Mat4> fromRest;    // the inverses
    std::vector<glm::mat3> turns;  // rotation of each node at rest, relative to its parent
    bool isMelted = false;         // has at least one melted skin
    bool isLaid = false;           // made by LaidPiece.h: walls, floors, fences
    LookBounds bounds;             // of everything shown at first, in the rest pose

    /// -1 when there is no such node.
    int Find(std::string_view node) const;
    /// Works out places and bounds from the nodes.
    void Settle();
    /// Names of its melted skins.
    std::vector<std::string> Skins() const;
};

/// Null when there is no such model. An unknown variant gives the plain model. The result lives as long as the program.
const Recipe* FindRecipe(std::string_view model, std::string_view variant = {});
std::vector<std::string> RecipeNames();
std::vector<std::string> VariantNames(std::string_view model);
/// The volumes of a coat's pattern on this recipe: first those below the model's own paint, then those above.
struct CoatPattern {
    std::vector<PaintVolume> under, over;
};
CoatPattern FindPattern(const Recipe& recipe, std::string_view pattern);

}  // namespace engine
