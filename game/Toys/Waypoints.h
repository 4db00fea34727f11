#pragma once
#include "game/PointsOfInterest/AnimationsContainer.h"

/// A hurdle stands behind that point of a track.
class JumpParameters final : public Component {
public:
    Ref<AnimationsContainer> jumpAnim;  // the racer's own without one
    float xzscale = 1, yScale = 1;      // factors on the distance that the jump's clip covers
    float duration = 1;                 // seconds
    FIELDS(jumpAnim, xzscale, yScale, duration)
};

/// A round track: its children are the points.
class Waypoints final : public Component {
public:
    /// The point to run to from there: the nearest one, or the next when that is passed.
    /// Without points `position` itself.
    Vec3 Next(Ref<Entity>& point, Vec3 position) const;

    void OnCreated() override;

    std::vector<int> jumps;  // points behind which a hurdle stands, from 0
    bool closed = true, log = false;
    FIELDS(jumps, closed, log)
};
