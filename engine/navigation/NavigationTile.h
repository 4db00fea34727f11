#pragma once

#include <vector>

#include "engine/navigation/NavigationSurface.h"

namespace engine {

/// The grid of tiles. Each has `cells` x `cells` cells; the first begins at the corner of the floors.
struct NavigationGrid {
    static constexpr int CELLS = 64;

    Bounds floors;
    float cell = 0.1f;
    int columns = 0, rows = 0;

    NavigationGrid() = default;
    NavigationGrid(const Bounds& floors, float cell);
    float TileSize() const { return cell * CELLS; }
};

/// Computes one tile from the parts. It is empty where there is nothing to walk on. The data is allocated by Detour, so
/// it must be freed with dtFree().
struct NavigationTile {
    unsigned char* data = nullptr;
    int size = 0;

    static NavigationTile Cut(const std::vector<NavigationPart>& parts, const NavigationAgent& agent,
                              const NavigationGrid& grid, int column, int row);
};

}  // namespace engine
