#pragma once
#include <span>
#include <vector>

#include "engine/render/ModelMesh.h"

namespace engine {

/// The shadow map of a light that shines in one direction: how far away the first thing is. Things at rest are drawn
/// once, into a map of their own. In each frame the places where moving things were drawn are restored from it.
class ShadowMap {
public:
    void Create(int texels);
    void Delete();

    /// The light shines from `towards` on the square of 2 * `reach` round `center`.
    /// `blur`: so many metres round a place the map is read.
    /// When this changes what Place() tells, things at rest must be drawn anew.
    void Look(Vec3 towards, Vec3 up, Vec3 center, float reach, float blur);
    /// From the world to where it is drawn, -1 to 1.
    const Mat4& Place() const { return place; }
    /// From the world to where it is read, 0 to 1.
    Mat4 ReadPlace() const;
    /// The blur as a share of the map.
    float Blur() const { return blur; }
    /// The factor that turns a surface's slope, as the light sees it, into the depth gained across the whole map.
    float Steepness() const { return steepness; }
    /// Prepare the map for drawing: first the things at rest, then the moving ones. Without `hasResting` everything is
    /// drawn as moving.
    void BeginResting();
    void BeginMoving(bool hasResting);
    /// Notes which places the thing that is being drawn may darken; `skinRows` as in Figure::SkinRows().
    void Add(std::span<const NodeBox> boxes, std::span<const Vec4> skinRows);
    /// Binds two textures to this unit and the next: the map, and a coarse one that tells how deep the light falls
    /// before it meets anything.
    void Bind(int unit);

private:
    static constexpr int CELLS = 128;
    struct Layer {
        unsigned framebuffer = 0, texture = 0;
        std::vector<float> free;  // depth of the first thing in or near each cell
        void Create(int texels);
        void Delete() const;
        void Clear();
    };
    struct Area {
        glm::ivec2 low, high;  // texels
        int Size() const { return (high.x - low.x) * (high.y - low.y); }
    };
    void TakeBack(Area area) const;
    void AddArea(Area area);
    void Darken(Vec3 middle, const glm::mat3& sides, Vec3 reach);

    int texels = 0;
    Layer shown, resting;
    bool isResting = false;     // what is drawn now
    bool showsResting = false;  // `shown` is `resting` but for `touched`
    std::vector<Area> touched;
    unsigned freeTexture = 0;
    Mat4 place{1};
    float blur = 0, steepness = 0;
};

}  // namespace engine
