#pragma once
#include "engine/Prelude.h"

/// Canvases lie over the world: from the next room or the yard they would hang on the wall.
class WallBefore {
public:
    /// Looks only a few times a second.
    bool Hides(Vec3 sign, Vec3 eye);

private:
    static constexpr double LOOK_AGAIN = 0.2;  // seconds
    double nextLook = 0;
    bool isHidden = false;
};
