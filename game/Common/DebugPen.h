#pragma once
#include "engine/Prelude.h"

/// Draws lines and dots into the world for one frame. Passed to `DrawDebug()` of pets, points and floors.
class DebugPen {
public:
    virtual ~DebugPen() = default;
    virtual void Line(Vec3 from, Vec3 to, Color color) = 0;
    virtual void Dot(Vec3 at, float radius, Color color) = 0;

    void Way(const std::vector<Vec3>& points, Color color) {
        for (size_t i = 1; i < points.size(); ++i) Line(points[i - 1], points[i], color);
    }
};
