#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <vector>

#include "engine/physics/Solid.h"

namespace engine {

struct PhysicsShape;

/// The boxes around shapes, in the order of their serial numbers. They lie side by side in memory, and a search
/// compares all of them. For a few hundred shapes that is faster than a tree, and a shape that moves changes only six
/// numbers.
class ShapeBoxes {
public:
    void Add(PhysicsShape& shape, uint32_t serial, const Bounds& box);
    void Remove(uint32_t serial);
    void Update(uint32_t serial, const Bounds& box) { Write(PlaceOf(serial), box); }
    const std::vector<PhysicsShape*>& All() const { return shapes; }

    /// Calls visit(shape) for each box for which meets(low x, low y, low z, high x, high y, high z) is true. `meets`
    /// must not branch, so that the compiler can compare several boxes at once.
    template <class Meets, class Visit> void Search(const Meets& meets, const Visit& visit) const {
        for (size_t start = 0; start < shapes.size(); start += GROUP) {
            const float *lowX = &sides[0][start], *lowY = &sides[1][start], *lowZ = &sides[2][start];
            const float *highX = &sides[3][start], *highY = &sides[4][start], *highZ = &sides[5][start];
            std::array<int, GROUP> met;
            int any = 0;
            for (size_t i = 0; i < GROUP; ++i) {
                met[i] = meets(lowX[i], lowY[i], lowZ[i], highX[i], highY[i], highZ[i]);
                any |= met[i];
            }
            if (!any) continue;
            for (size_t i = 0; i < GROUP && start + i < shapes.size(); ++i)
                if (met[i]) visit(*shapes[start + i]);
        }
    }
    template <class Visit> void SearchNear(const Bounds& box, const Visit& visit) const {
        const Vec3 low = box.min, high = box.max;
        Search(
            [=](float lowX, float lowY, float lowZ, float highX, float highY, float highZ) {
                const float x = std::min(high.x - lowX, highX - low.x), y = std::min(high.y - lowY, highY - low.y);
                return std::min(std::min(x, y), std::min(high.z - lowZ, highZ - low.z)) >= 0;
            },
            visit);
    }

private:
    static constexpr size_t GROUP = 8;

    size_t PlaceOf(uint32_t serial) const {
        return size_t(std::lower_bound(serials.begin(), serials.end(), serial) - serials.begin());
    }
    void Write(size_t place, const Bounds& box);

    std::vector<PhysicsShape*> shapes;
    std::vector<uint32_t> serials;
    std::array<std::vector<float>, 6> sides;  // filled up to whole groups
};

}  // namespace engine
