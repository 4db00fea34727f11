#pragma once
#include <cstdint>

namespace engine {

/// Counts the work of the fragment shader, for benchmarks. While a PixelTally exists, a slower shader that also counts
/// is used, and everything is drawn as on a graphics card, even on a machine without one. Needs a Window and
/// OpenGL 4.3.
class PixelTally {
public:
    struct Counts {
        int64_t shaded = 0;   // pixels, also those that a nearer thing covers later
        int64_t steps = 0;    // of arithmetic, without those that look-ups need
        int64_t lookUps = 0;  // in the shadow maps
        int64_t texels = 0;   // of shadow maps, each time that something was drawn there
    };
    /// During its life, shadow maps are drawn.
    struct ShadowPass {
        ShadowPass();
        ~ShadowPass();
        ShadowPass(const ShadowPass&) = delete;
        ShadowPass& operator=(const ShadowPass&) = delete;
    };

    PixelTally();
    ~PixelTally();
    PixelTally(const PixelTally&) = delete;
    PixelTally& operator=(const PixelTally&) = delete;

    /// Since the last call.
    Counts Take();
    static bool IsCounting() { return isCounting; }

private:
    static inline bool isCounting = false;
    static inline unsigned query = 0;
    static inline int64_t texels = 0;
    unsigned buffer = 0;
};

}  // namespace engine
