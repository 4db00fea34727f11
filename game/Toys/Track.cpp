#include "game/Toys/Track.h"

#include <algorithm>

void PathDrive::Start(std::vector<Vec3> points, Quat now, Quat home) {
    path = std::move(points);
    next = 0;
    targetRotation = now;
    homeRotation = home;
}

PathDrive::Step PathDrive::Next(Vec3 position, Quat rotation, float metres, float seconds) {
    Step step{.rotation = rotation};
    const float angle = DegreesBetween(rotation, targetRotation);
    if (angle > 1) {  // slowly at first, then quickly into place
        step.rotation = BlendTurn(rotation, targetRotation, seconds * std::max(1.0f, 1 / (angle - 0.9f)));
        if (turnsFirst || next >= path.size()) return step;
    }
    if (next >= path.size()) {
        step.isOver = true;
        return step;
    }
    const Vec3 way(path[next].x - position.x, 0, path[next].z - position.z);
    const float distance = glm::length(way);
    if (distance < reach || distance <= metres) {
        if (++next == path.size()) targetRotation = homeRotation;
        return step;
    }
    targetRotation = LookRotation(way);
    step.way = way / distance * metres;
    return step;
}
