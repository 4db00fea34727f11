#pragma once
#include <span>
#include <vector>

#include "engine/render/ModelMesh.h"

namespace engine {

/// The shadow map of a light that shines in one direction. Things at rest are drawn once, into a second map. In each
/// frame the areas in which moving things were drawn are restored from that map, and only moving things are drawn
/// again.
class ShadowMap {
public:
    /// Two `slices` leave room for a second map, so that the shader can choose between both for each place.
    void Create(int texels, int slices = 1);
    /// Makes this the second slice of `front`.
    void CreateBehind(const ShadowMap& front);
    void Delete();

    /// The light shines from `towards` on the square of 2 * `reach` round `center`.
    /// `blur` is the radius in metres within which the map is read for one place.
    /// When Place() changes by this call, things at rest must be drawn anew.
    void Look(Vec3 towards, Vec3 up, Vec3 center, float reach, float blur);
    /// The matrix from the world to the map for drawing, where coordinates run from -1 to 1.
    const Mat4& Place() const { return place; }
    /// The matrix from the world to the map for reading, where coordinates run from 0 to 1.
    Mat4 ReadPlace() const;
    /// The blur as a share of the map.
    float Blur() const { return blur; }
    /// The factor that turns a surface's slope, as the light sees it, into the depth gained across the whole map.
    float Steepness() const { return steepness; }
    /// Prepare the map for drawing: first the things at rest, then the moving ones. Without `hasResting` everything is
    /// drawn as moving.
    void BeginResting();
    void BeginMoving(bool hasResting);
    /// To be called for each thing that is drawn: notes which part of the map it may change. `skinRows` is as in
    /// Figure::SkinRows().
    void Add(std::span<const NodeBox> boxes, std::span<const Vec4> skinRows);
    /// Binds the map to this unit.
    void Bind(int unit) const;
    /// Binds a coarse map that tells how deep the light falls before it meets anything.
    void BindFree(int unit) const;

private:
    static constexpr int CELLS = 128;
    struct Layer {
        unsigned framebuffer = 0, texture = 0;
        std::vector<float> free;  // depth of the first thing in or near each cell
        void Create(unsigned depths, int slice);
        void Delete() const;
        void Clear(int texels);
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
    bool isResting = false;     // things at rest are being drawn, not moving ones
    bool showsResting = false;  // outside of the `touched` areas, `shown` is equal to `resting`
    std::vector<Area> touched;
    unsigned freeTexture = 0;
    Mat4 place{1};
    float blur = 0, steepness = 0;
};

}  // namespace engine
