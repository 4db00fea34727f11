#pragma once
#include <vector>

#include "engine/Prelude.h"
#include "engine/tween/Spline.h"

/// The points of a track: its children, in order.
inline std::vector<Vec3> PointsOf(const Ref<Entity>& track) {
    std::vector<Vec3> points;
    if (track)
        for (const Entity* point : track->Children()) points.push_back(point->Position());
    return points;
}

/// Whether a ride along it comes to its end. Without a length or a speed there is none.
inline bool CanRide(const Spline& track, float speed) { return speed > 0 && track.Length() > 0; }

/// Drives from point to point: turns on the spot before each leg, then goes straight. At the end it turns back to its
/// first direction. Ask it once a frame where to go.
class PathDrive {
public:
    struct Step {
        Quat rotation = NO_TURN;
        Vec3 way{0};  // in this frame, over the ground
        bool isOver = false;
    };
    void Start(std::vector<Vec3> points, Quat now, Quat home);
    Step Next(Vec3 position, Quat rotation, float metres, float seconds);

    bool turnsFirst = true;  // else it turns while it goes
    float reach = 0.1f;      // metres from a point

private:
    std::vector<Vec3> path;
    size_t next = 0;
    Quat targetRotation = NO_TURN, homeRotation = NO_TURN;
};
