#pragma once
#include "engine/tween/Curve.h"
#include "game/PointsOfInterest/SubPoint.h"

/// A place from which pets jump to another. No scene has one, because the paths tell where pets must jump.
class JumpArea final : public SubPoint {
public:
    bool DrawLink(const SubPoint& point) const override { return !(jumpTarget == point.EntityRef()); }

    Ref<Entity> jumpTarget;
    Curve jumpCurve;
    float size = 0.25f;
    FIELDS(jumpTarget, jumpCurve, size)
};
