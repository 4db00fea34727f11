#pragma once
#include <span>
#include <vector>

#include "engine/render/Cover.h"
#include "engine/render/GlModels.h"
#include "engine/render/Shot.h"

namespace engine {

/// A figure that is drawn, or whose shadow is.
struct DrawEntry {
    const GlModel* model;
    const Figure* figure;
    float distance, end = 0;  // of its near and its far end
    int at = 0;
    LookBounds box;
    bool isCarried = false;
};

/// Equal models that are drawn by one call.
struct DrawGroup {
    const GlModel* model;
    int first, texels, count;  // texels: per figure
    float end;                 // distance of the nearest one's far end
    bool isCarried = false;    // by the camera
};

/// Figures that are drawn one after another; equal ones at once.
struct DrawLayer {
    std::vector<DrawEntry> entries;
    std::vector<DrawGroup> groups;
};

/// Which figures of a shot are drawn, how finely and in which order. Reused every frame, with room for more than is
/// ever in view, so that a quiet one allocates nothing.
class DrawList {
public:
    DrawList();
    /// What is in view, and what casts a shadow there. `height`: of the picture, in pixels.
    void Collect(GlModels& models, std::span<const Figure* const> figures, const Shot& shot, const Mat4& toScreen,
                 Vec3 eye, int height);
    /// Leaves out what stands behind walls and floors.
    void SkipHidden(const Shot& shot, const LightSetup& light);
    /// Draws the shadows of resting things with those of the others.
    void LetRestingMove();
    /// Puts equal models side by side and their data into `texels`.
    void Pack(bool withResting);

    DrawLayer seen, faded, moving, resting;  // the last two cast shadows
    std::vector<Vec4> texels;
    bool isWhole = true;  // nothing was left out or coarser than it should be

private:
    void Pack(DrawLayer& layer);

    Cover cover;
    unsigned looks = 0;  // how often a figure was found to be in view
};

}  // namespace engine
