#pragma once
#include "engine/Prelude.h"

/// The distance that a large creature keeps from a person on its way, because it is too big to brush past them.
struct Berth {
    Vec3 person{0};
    float metres = 0;  // 0: it walks as if nobody were there

    /// Whether the way ends here: the person stands on the point, and the creature may not come closer.
    bool EndsWay(Vec3 here, Vec3 point) const;
    /// Direction along the ground: straight to the point, or past the person if they stand in between.
    Vec3 DirectionTo(Vec3 here, Vec3 point) const;

private:
    bool Reaches(Vec3 place) const { return glm::length(AlongGround(person - place)) < metres; }
};
