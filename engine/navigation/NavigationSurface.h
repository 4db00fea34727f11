#pragma once

#include <memory>
#include <vector>

#include "engine/navigation/Navigation.h"
#include "engine/physics/Solid.h"

namespace engine {

/// What a surface is cut from: a floor or ramp, or something that stands in the way.
struct NavigationPart {
    Solid solid;
    bool isGround = false;
    bool operator==(const NavigationPart&) const = default;
};

/// The floors as one kind of walker can use them, in square tiles, so that a change is cheap.
class NavigationSurface {
public:
    explicit NavigationSurface(const NavigationAgent& agent);
    ~NavigationSurface();

    const NavigationAgent& Agent() const { return agent; }

    /// Cuts the tiles that `changed` touches; all of them when the floors reach farther than before.
    void Update(const std::vector<NavigationPart>& parts, const std::vector<Bounds>& changed);

    PathStatus FindPath(Vec3 from, Vec3 to, std::vector<Vec3>& corners);
    bool NearestPoint(Vec3 position, float maxDistance, Vec3& found);
    bool IsStraightFree(Vec3 from, Vec3 to, Vec3& reached);

private:
    struct Mesh;  // Detour's side

    void Start(const Bounds& floors);
    void CutTiles(const std::vector<int>& tiles);
    Vec3 OnGround(Vec3 point) const;

    NavigationAgent agent;
    std::vector<NavigationPart> parts;
    std::unique_ptr<Mesh> mesh;
};

}  // namespace engine
