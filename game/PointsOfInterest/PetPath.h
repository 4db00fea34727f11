#pragma once
#include "engine/Prelude.h"

/// One step of a planned way: where, in which direction, and how it goes on.
struct PathPoint {
    enum class MovementType { Move, Jump, JumpOver };
    Vec3 position{0}, dir{0};
    MovementType type = MovementType::Move;
    Vec3 nextPosition{0};
};

/// A way with the manner of each of its steps.
class PetPath {
public:
    bool completed() const { return isCompleted; }
    void SetCompleted(bool value) { isCompleted = value; }

    std::vector<PathPoint> points;
    PathPoint nextPoint;

private:
    bool isCompleted = false;
};
