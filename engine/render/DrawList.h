#pragma once
#include <span>
#include <vector>

#include "engine/render/Cover.h"
#include "engine/render/GlModels.h"
#include "engine/render/Shot.h"

namespace engine {

/// A figure of which the picture or the shadow is drawn.
struct DrawEntry {
    const GlModel* model;
    const Figure* figure;
    float distance, end = 0;  // from the camera to the nearest and to the farthest point of the figure
    int at = 0;
    LookBounds box;
    bool isCarried = false;
};

/// Figures with the same model and coat, which are drawn by one call.
struct DrawGroup {
    const GlModel* model;
    int first, texels, count;  // the first texel of their data, texels per figure, number of figures
    float end;                 // the smallest `end` of its entries
    bool isCarried = false;    // hangs on the camera, see Shot::carried
};

/// The figures of one drawing pass, and the same figures as groups of equal ones.
struct DrawLayer {
    std::vector<DrawEntry> entries;
    std::vector<DrawGroup> groups;
};

/// Decides which figures of a shot are drawn, how finely and in which order. It is reused in every frame and has room
/// for more figures than are ever in view, so that it need not allocate.
class DrawList {
public:
    DrawList();
    /// Collects the figures that are in view and those that cast a shadow there. `height` is that of the picture in
    /// pixels.
    void Collect(GlModels& models, std::span<const Figure* const> figures, const Shot& shot, const Mat4& toScreen,
                 Vec3 eye, int height);
    /// Leaves out what stands behind walls and floors.
    void SkipHidden(const Shot& shot, const LightSetup& light);
    /// Draws the shadows of resting things together with those of moving things, not into a map of their own.
    void LetRestingMove();
    /// Puts equal models side by side and their data into `texels`.
    void Pack(bool withResting);

    DrawLayer seen, faded, moving, resting;  // the last two cast shadows
    DrawLayer walls;                         // shadows end at them
    std::vector<Vec4> texels;
    bool isWhole = true;  // false: a mesh is not built yet, so its figure is missing or coarser than it should be

private:
    void Pack(DrawLayer& layer);

    Cover cover;
    unsigned looks = 0;  // how often a figure was found to be in view
};

}  // namespace engine
