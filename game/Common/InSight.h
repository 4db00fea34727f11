#pragma once
#include "engine/Prelude.h"
#include "engine/physics/Physics.h"

/// Whether somebody with that eye can see the point, wherever they look: no wall, door or furniture stands before it.
/// When it belongs to a thing, neither that nor what the thing lies in hides it. `before` is set to what hides it.
bool IsInSight(Vec3 eye, Vec3 point, const Entity* thing = nullptr, CastHit* before = nullptr);

/// Whether they can see some part of the thing.
bool IsInSight(Vec3 eye, const Entity& thing);
