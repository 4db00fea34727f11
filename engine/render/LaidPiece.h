#pragma once
#include <string_view>
#include <vector>

#include "engine/core/Reflect.h"
#include "engine/render/Recipe.h"

namespace engine {

/// A hole in a laid area, in metres: x is measured from the area's middle, y from its foot (walls) or middle (floors).
struct LaidHole {
    Vec2 low{0}, high{0};
    bool operator==(const LaidHole&) const = default;
    FIELDS(low, high)
};

/// Lays copies of a flat piece (wall covering, floor, ceiling, lawn) edge to edge from a corner, cut to
/// `size` and round the holes. Standing pieces: x is the width, y the height; the result stands on its
/// origin and faces +z. Lying ones: x and y are the width and the depth round the origin.
/// Null when there is no such model. Equal areas share one recipe.
const Recipe* LayFlatPiece(std::string_view model, Vec2 size, const std::vector<LaidHole>& holes = {});

/// A row of whole pieces (fence, railing, hedge) along x round the origin: as many as fit best, stretched to fill.
const Recipe* LayRow(std::string_view model, float length);

}  // namespace engine
