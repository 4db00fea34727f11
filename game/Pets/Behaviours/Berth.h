#pragma once
#include "engine/Prelude.h"

/// How far somebody too big to brush past people stays away from one of them on its way.
struct Berth {
    Vec3 person{0};
    float metres = 0;  // none: it walks as if nobody were there

    /// The person stands on that point, and it is as close as it may go.
    bool EndsWay(Vec3 here, Vec3 point) const;
    /// Along the ground straight to that point, or past the person who stands in between.
    Vec3 DirectionTo(Vec3 here, Vec3 point) const;

private:
    bool Reaches(Vec3 place) const { return glm::length(AlongGround(person - place)) < metres; }
};
