#pragma once
#include "engine/Prelude.h"
#include "engine/physics/Physics.h"

/// A line from the eye into the world, and how things lie to it.
struct Sightline {
    /// The first solid thing on it that has nothing to offer, if any: it hides what lies behind.
    struct Cover {
        bool Hides(const Entity& other, float otherDistance) const;

        const Entity* thing = nullptr;
        float distance = 0;  // to where the line meets it
    };

    Vec3 from, direction;  // of length 1

    /// How far the thing lies from the line, as the eye sees it: 0 where the line meets it.
    float FromAim(const Collider& thing) const;
    /// The eye is in it, and from within nobody sees it: the leaf of an open door through which the player looks along
    /// the wall.
    bool BeginsIn(const CastHit& hit) const;
    /// A wide cast begins as a ball around the eye, and there it touches the open door that one has just passed, beyond
    /// the picture's side.
    bool IsBehindEye(const Collider& thing) const;
    /// Something in those layers hides the thing neither in its middle nor at its edges. A wide cast touches the edge
    /// of a shelf before it comes to what lies on it, or looks out from behind it.
    bool SeesPlainly(const Collider& thing, uint32_t layers) const;
};
