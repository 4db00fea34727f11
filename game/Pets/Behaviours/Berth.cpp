#include "game/Pets/Behaviours/Berth.h"

#include <algorithm>
#include <cmath>

bool Berth::EndsWay(Vec3 here, Vec3 point) const { return Reaches(point) && Reaches(here); }

Vec3 Berth::DirectionTo(Vec3 here, Vec3 point) const {
    const Vec3 way = AlongGround(point - here), straight = Normalized(way), toPerson = AlongGround(person - here);
    const float ahead = glm::dot(toPerson, straight);
    const Vec3 aside = straight * ahead - toPerson;  // from the person to where it would pass
    const bool isBetween = ahead > 0 && ahead <= glm::length(way) && glm::length(aside) < metres;
    if (!isBetween || Reaches(point)) return straight;
    const float turn = glm::degrees(std::asin(std::min(metres / glm::length(toPerson), 1.0f)));
    return FromAxis(UP, glm::cross(toPerson, aside).y < 0 ? -turn : turn) * Normalized(toPerson);
}
