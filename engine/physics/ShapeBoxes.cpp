/*
 * Keeps the parallel tables of ShapeBoxes in step: one place, found by serial, indexes the shape,
 * its serial and the six sides of its box.
 */
#include "engine/physics/ShapeBoxes.h"

namespace engine {

void ShapeBoxes::Add(PhysicsShape& shape, uint32_t serial, const Bounds& box) {
    const auto place = ptrdiff_t(PlaceOf(serial));
    shapes.insert(shapes.begin() + place, &shape);
    serials.insert(serials.begin() + place, serial);
    for (std::vector<float>& side : sides) {
        side.insert(side.begin() + place, 0);
        // Search reads whole groups of 8, so each side is padded with zeros: a ninth shape takes
        // it from 8 floats to 16.
        side.resize((shapes.size() + GROUP - 1) / GROUP * GROUP);
    }
    Write(size_t(place), box);
}

void ShapeBoxes::Remove(uint32_t serial) {
    const auto place = ptrdiff_t(PlaceOf(serial));
    shapes.erase(shapes.begin() + place);
    serials.erase(serials.begin() + place);
    for (std::vector<float>& side : sides) {
        side.erase(side.begin() + place);
        side.resize((shapes.size() + GROUP - 1) / GROUP * GROUP);
    }
}

void ShapeBoxes::Write(size_t place, const Bounds& box) {
    for (size_t axis = 0; axis < 3; ++axis) {
        sides[axis][place] = box.min[int(axis)];
        sides[axis + 3][place] = box.max[int(axis)];
    }
}

}  // namespace engine
