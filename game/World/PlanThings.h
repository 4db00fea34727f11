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
    /// Those behind locked doors are off.
    Node Points() const;
    /// The points of each room, to be switched on with it, and the high ones.
    Node PointAreas() const;
    Node Places() const;
    /// Boxes that say how high the floor in them is.
    Node HeightAreas() const;
    Node Zones() const;
    /// What opens with which key: door, points and wishes.
    Node RoomKeys() const;
    Node Tracks() const;

    /// Ids that are there twice or not at all, and classes and words that nobody knows, each with its line; the things
    /// stand there without them.
    const std::vector<std::pair<int, std::string>>& Faults() const { return faults; }

private:
    /// Of the things that name another one by `of`, by the field of that one which they fill.
    using Roles = std::map<std::string, std::vector<std::string>>;

    void CheckNames();
    /// The components that the entry's `class` names.
    void AddClasses(Node& entity, const Node& entry) const;
    /// With what of the plan fits its fields.
    Node ComponentOf(const Node& entry, const std::string& name, const ClassInfo& info) const;
    void CheckWords(const Node& entry, const std::vector<std::string>& fields) const;
    const Roles& RolesAt(const Node& entry) const;
    std::string LayerOf(const Node& entry, const char* section) const;

    const Node& plan;
    std::map<std::string, Roles> roles;  // by the thing that is named
    mutable std::vector<std::pair<int, std::string>> faults;
};

}  // namespace plan
