#pragma once

#include <vector>

#include "engine/navigation/NavigationSurface.h"

namespace engine {

/// Where tiles lie: squares of `cells` x `cells`, counted from the corner of the floors.
struct NavigationGrid {
    static constexpr int CELLS = 64;

    Bounds floors;
    float cell = 0.1f;
    int columns = 0, rows = 0;

    NavigationGrid() = default;
    NavigationGrid(const Bounds& floors, float cell);
    float TileSize() const { return cell * CELLS; }
};

/// Cuts one tile out of the parts. Empty where there is nothing to walk on. The result belongs to
/// Detour (dtFree).
struct NavigationTile {
    unsigned char* data = nullptr;
    int size = 0;

    static NavigationTile Cut(const std::vector<NavigationPart>& parts, const NavigationAgent& agent,
                              const NavigationGrid& grid, int column, int row);
};

}  // namespace engine
