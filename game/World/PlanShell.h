#pragma once
#include "game/World/PlanNodes.h"

namespace plan {

/// Floors, walls with their openings, ceilings, stairs and terrain: what does not change in play.
class Shell {
public:
    explicit Shell(const Node& plan) : plan(plan) {}

    Node Rooms() const;
    Node Walls() const;
    Node Stairs() const;
    Node Terrain() const;

private:
    void AddFloor(Node& entity, const Node& room) const;
    Node Ceiling(const Node& room) const;
    /// The pool and whatever else is sunk into a floor.
    Node HolesIn(const Node& room) const;

    /// A hole in a wall, in the wall's own measures: x from its middle, y from its foot.
    struct Opening {
        Vec2 low, high;
        bool isPassage;  // else glass
    };
    std::vector<Opening> OpeningsOf(const Node& wall) const;
    Node Wall(const Node& wall) const;
    void AddCoverings(Node& entity, const Node& wall, const std::vector<Opening>& openings) const;
    void AddSolids(Node& entity, const Node& wall, std::vector<Opening> openings) const;
    void AddSlopingSolid(Node& entity, const Node& wall) const;
    void AddPond(Node& entity, const Node& pond) const;
    /// `foot` is measured from the pond's middle.
    Node ShoreSide(Vec3 foot, float facing, Vec3 size, Vec3 pond) const;

    const Node& plan;
};

}  // namespace plan
