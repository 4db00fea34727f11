#pragma once
#include "engine/Prelude.h"

/// One step of a way: its place, its direction, and how the pet moves on from there.
struct PathPoint {
    enum class MovementType { Move, Jump, JumpOver };
    Vec3 position{0}, dir{0};
    MovementType type = MovementType::Move;
    Vec3 nextPosition{0};
};

/// A way that also tells for each step whether the pet walks or jumps.
class PetPath {
public:
    bool completed() const { return isCompleted; }
    void SetCompleted(bool value) { isCompleted = value; }

    std::vector<PathPoint> points;
    PathPoint nextPoint;

private:
    bool isCompleted = false;
};
