#pragma once
#include <cstdint>

namespace engine {

/// Counts what the program for pixels does, for benchmarks. While one lives, everything is drawn as on a graphics
/// card, even without one, and by a slower program that counts along. Needs a Window and OpenGL 4.3.
class PixelTally {
public:
    struct Counts {
        int64_t shaded = 0;   // hidden ones that were drawn too early, too
        int64_t steps = 0;    // of arithmetic, without those that look-ups need
        int64_t lookUps = 0;  // in the shadow maps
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
    unsigned buffer = 0;
};

}  // namespace engine
