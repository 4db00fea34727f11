#pragma once

#include <memory>
#include <vector>

#include "engine/navigation/Navigation.h"
#include "engine/physics/Solid.h"

namespace engine {

/// One solid from which surfaces are computed: a floor or ramp, or an obstacle.
struct NavigationPart {
    Solid solid;
    bool isGround = false;
    bool operator==(const NavigationPart&) const = default;
};

/// The part of the floors on which one kind of walker can walk. It consists of square tiles, so that a change of the
/// scene needs only a few of them computed anew.
class NavigationSurface {
public:
    explicit NavigationSurface(const NavigationAgent& agent);
    ~NavigationSurface();

    const NavigationAgent& Agent() const { return agent; }

    /// Computes the tiles that overlap `changed` anew; all tiles when the floors reach farther than before.
    void Update(const std::vector<NavigationPart>& parts, const std::vector<Bounds>& changed);

    PathStatus FindPath(Vec3 from, Vec3 to, std::vector<Vec3>& corners);
    bool NearestPoint(Vec3 position, float maxDistance, Vec3& found);
    bool IsStraightFree(Vec3 from, Vec3 to, Vec3& reached);

private:
    struct Mesh;  // the Detour objects

    void Start(const Bounds& floors);
    void CutTiles(const std::vector<int>& tiles);
    PathStatus Search(Vec3 from, Vec3 to, std::vector<Vec3>& corners);
    Vec3 OnGround(Vec3 point) const;

    NavigationAgent agent;
    std::vector<NavigationPart> parts;
    struct Floor {
        Solid solid;
        Bounds box;
    };
    std::vector<Floor> floors;  // the parts to walk on
    std::unique_ptr<Mesh> mesh;
    std::vector<Vec3> otherWay;  // kept, so that finding paths does not allocate
};

}  // namespace engine
