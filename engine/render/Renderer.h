#pragma once
#include <memory>
#include <span>

#include "engine/platform/Window.h"
#include "engine/render/Shot.h"

namespace engine {

/// Where a shot is drawn: a framebuffer and its size.
struct ShotTarget {
    unsigned framebuffer = 0;
    int width = 0, height = 0;
    /// True: a picture of the PictureStore, whose rows run from top to bottom. False: the player's screen.
    bool isPicture = false;
};

/// What the graphics card was asked for since the start. For a single frame, take the difference of two readings.
struct RenderCounts {
    int64_t drawCalls = 0;
    int64_t batches = 0;  // calls that draw all figures of a model at once
    int64_t vertices = 0;
    int64_t shadowCasters = 0;
    int64_t programChanges = 0;
    int64_t copiedBytes = 0;  // of shadow maps
    int64_t clearedBytes = 0;
    int64_t firstSeen = 0;  // models and pictures that had to be made because they came into view for the first time
};

/// Draws figures with OpenGL. Needs a Window; there is one renderer, made at its first use and gone with the window.
class Renderer {
public:
    static Renderer& Get();
    ~Renderer();

    /// False while its mesh is still being built; asking is what starts that.
    bool IsReady(const Figure& figure);
    /// Whether all figures in view had their meshes when the screen was last drawn.
    bool IsScreenWhole() const;
    /// Frees the models that nothing in the world shows now. They are built again when they are next needed.
    static void DropUnused();
    void Draw(std::span<const Figure* const> figures, const Shot& shot, const ShotTarget& target);
    static inline RenderCounts counts;

private:
    Renderer();
    struct Insides;
    std::unique_ptr<Insides> insides;
};

}  // namespace engine
