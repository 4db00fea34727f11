#pragma once
#include "engine/tween/Curve.h"
#include "game/PointsOfInterest/SubPoint.h"

/// A spot from which pets jump to another one. No scene has one: paths say where pets jump.
class JumpArea final : public SubPoint {
public:
    bool DrawLink(const SubPoint& point) const override { return !(jumpTarget == point.EntityRef()); }

    Ref<Entity> jumpTarget;
    Curve jumpCurve;
    float size = 0.25f;
    FIELDS(jumpTarget, jumpCurve, size)
};
