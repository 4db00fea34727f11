#pragma once
#include "game/Bootstrap/AbstractSingleton.h"

/// Ways for the chase: round the corners in wide curves, as somebody runs who has no time to turn.
class NavigationManager final : public AbstractSingleton<NavigationManager> {
public:
    /// Corners only when `numSplinePoints` is below 3.
    static void NavMeshPath(Vec3 from, Vec3 to, std::vector<Vec3>& pathPoints, int numSplinePoints = 30);
};
