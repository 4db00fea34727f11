#pragma once
#include <array>
#include <span>
#include <vector>

#include "engine/render/LaidPiece.h"
#include "engine/render/ModelMesh.h"
#include "engine/render/Shot.h"

namespace engine {

/// The plane of a wall or floor. It hides what lies behind it, except at its holes.
struct Sheet {
    Vec3 corner{0}, across{0}, along{0};  // in the model; the latter two are as long as the piece
    Vec2 size{0};
    std::vector<LaidHole> holes;  // from the corner
};

/// The plane of a recipe made by LayFlatPiece(). Null for other recipes and for glass, which hide nothing.
const Sheet* FindSheet(const Recipe& recipe);

/// Finds out which things are hidden from a camera by walls and floors. For that it keeps a coarse picture with the
/// distance of the nearest wall or floor in each cell. When it cannot tell for sure, a thing counts as seen.
class Cover {
public:
    void Begin(const Mat4& view, const Mat4& projection);
    void Add(const Sheet& sheet, const Mat4& place);
    bool Hides(const LookBounds& box) const { return Hides(box, 8); }
    /// The same with a box for each moving part, for models that may reach out of their resting box.
    bool Hides(std::span<const NodeBox> boxes, std::span<const Vec4> skinRows) const;

private:
    static constexpr int WIDTH = 160, HEIGHT = 90;
    struct Hole {
        glm::ivec2 low, high;
    };
    bool Hides(const LookBounds& box, int cuts) const;
    /// The part of a flat rectangle that lies in front of the camera, as corners in cells.
    void Outline(Vec3 corner, Vec3 across, Vec3 along, std::vector<Vec2>& into) const;
    Vec2 ToCells(Vec3 seen) const;

    Frustum frustum{Mat4(1)};
    Mat4 view{1}, projection{1};
    Vec3 eye{0}, ahead{0}, right{0}, up{0};  // the ray through a cell: ahead + x * right + y * up
    // For each cell, the nearest sheet that covers all of it: 1 / distance (0 without a sheet), and its plane.
    std::array<float, size_t(WIDTH) * HEIGHT> nearness;
    std::array<uint16_t, size_t(WIDTH) * HEIGHT> sheetOf;
    std::vector<Vec4> planes;                // a point with a positive distance is on the camera's side
    std::vector<Vec2> outline, holeOutline;  // reused
    std::vector<Hole> holes;
};

}  // namespace engine
