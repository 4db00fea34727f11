#pragma once
#include "engine/Prelude.h"

/// Tells whether a wall hides a sign. Signs are drawn on top of the world, so from another room they would seem to hang
/// on the wall.
class WallBefore {
public:
    /// Checks only a few times a second and otherwise returns the last answer.
    bool Hides(Vec3 sign, Vec3 eye);

private:
    static constexpr double LOOK_AGAIN = 0.2;  // seconds
    double nextLook = 0;
    bool isHidden = false;
};
