#pragma once
#include <map>

#include "game/World/PlanNodes.h"

namespace plan {

/// Everything that stands, lies or waits in the shell: furniture, doors, loose items, decoration, points of
/// interest, places, triggers and tracks, with the game's components that the plan names.
class Things {
public:
    explicit Things(const Node& plan);

    Node Doors() const;
    Node Objects() const;
    Node Items() const;
    Node Decor() const;
    /// The points of interest. Those behind locked doors are switched off.
    Node Points() const;
    /// The points of each room, to be switched on with it, and the high ones.
    Node PointAreas() const;
    Node Places() const;
    /// Boxes that say how high the floor in them is.
    Node HeightAreas() const;
    Node Zones() const;
    /// Which door, points and wishes each key unlocks.
    Node RoomKeys() const;
    Node Tracks() const;

    /// What is wrong with the plan, with its lines: ids that are missing or used twice, and unknown classes and words.
    /// The things are built without them.
    const std::vector<std::pair<int, std::string>>& Faults() const { return faults; }

private:
    /// An entry can belong to another one, which it names by `of`, and fill one of its fields, which it names by
    /// `role`. These are the ids of such entries by the role.
    using Roles = std::map<std::string, std::vector<std::string>>;

    void CheckNames();
    /// The components that the entry's `class` names.
    void AddClasses(Node& entity, const Node& entry) const;
    /// The component, with the entry's values for the fields that it has.
    Node ComponentOf(const Node& entry, const std::string& name, const ClassInfo& info) const;
    void CheckWords(const Node& entry, const std::vector<std::string>& fields) const;
    const Roles& RolesAt(const Node& entry) const;
    std::string LayerOf(const Node& entry, const char* section) const;

    const Node& plan;
    std::map<std::string, Roles> roles;  // by the id of the thing that the entries belong to
    mutable std::vector<std::pair<int, std::string>> faults;
};

}  // namespace plan
