#pragma once
#include "engine/Prelude.h"
#include "engine/physics/Physics.h"

/// A door: one walks through its open leaf, but sees through it only from close by.
struct IOpenLeaves {
    virtual ~IOpenLeaves() = default;
    virtual bool Hides(const Entity& leaf) const = 0;
};

/// Whether somebody with that eye can see the point, wherever they look: no wall, door or furniture stands before it.
/// When it belongs to a thing, neither that nor what the thing lies in hides it. `before` is set to what hides it.
bool IsInSight(Vec3 eye, Vec3 point, const Entity* thing = nullptr, CastHit* before = nullptr);

/// Whether they can see some part of the thing.
bool IsInSight(Vec3 eye, const Entity& thing);
