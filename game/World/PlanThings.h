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
    void CheckNames();
    /// Sets the entry's components, what of the plan fits their fields, and the things that name it by `of` and `role`.
    void AddClasses(Node& entity, const Node& entry) const;
    void CheckWords(const Node& entry, const std::vector<std::string>& classes) const;
    void FillField(Node& component, const Field& field, const Node& value) const;
    std::string LayerOf(const Node& entry, const char* section) const;

    const Node& plan;
    std::map<std::string, std::map<std::string, std::vector<std::string>>> roles;  // by thing and field
    mutable std::vector<std::pair<int, std::string>> faults;
};

}  // namespace plan
