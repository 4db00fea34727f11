#pragma once
#include <memory>
#include <span>

#include "engine/render/Figure.h"
#include "engine/render/Window.h"

namespace engine {

/// One look of one camera at the world.
struct Shot {
    Mat4 view{1}, projection{1};
    const LightSetup* light = nullptr;  // null: house by day
    uint32_t layers = ~0u;
    /// Middle and half width of the square in which things cast shadows, and the heights between which
    /// they stand: what is on another storey would darken this one.
    Vec3 shadowCenter{0};
    float shadowReach = 8.5f;
    float shadowLow = -1e9f, shadowHigh = 1e9f;
    bool isBackgroundClear = false;
    /// Waits for meshes that are still being built; else their figures come a little later.
    bool waitsForMeshes = true;
    bool hasFineShadows = true;
    float time = 0;  // seconds; turns spiral eyes

    /// Looks from `eye` to `target`; `fieldOfView` is the vertical one, in degrees.
    static Shot LookAt(Vec3 eye, Vec3 target, float fieldOfView, float aspect, float near = 0.05f, float far = 120);
    /// The same for a camera that stands somewhere and looks along its forward.
    static Shot From(const Mat4& camera, float fieldOfView, float aspect, float near, float far);
};

/// Where a shot goes: a framebuffer and the part of it.
struct ShotTarget {
    unsigned framebuffer = 0;
    int width = 0, height = 0;
};

/// Draws figures with OpenGL. Needs a Window; there is one renderer, made at its first use.
class Renderer {
public:
    static Renderer& Get();
    /// Gives back everything on the graphics card; call it before the window goes.
    static void Shutdown();
    ~Renderer();

    void Draw(std::span<const Figure* const> figures, const Shot& shot, const ShotTarget& target);

private:
    Renderer();
    struct Insides;
    std::unique_ptr<Insides> insides;
};

}  // namespace engine
