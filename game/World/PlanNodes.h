#pragma once
#include <string>
#include <string_view>

#include "engine/Prelude.h"

/// Pieces from which a plan's entities are put together, as if they had been written into the scene by hand.
namespace plan {

Vec2 ToVec2(const Node& list);
Vec3 ToVec3(const Node& list, Vec3 fallback = Vec3(0));
Node ToNode(Vec3 value);
Node ToNode(Vec2 value);

/// An entity that stands at `position` and faces `facing` degrees.
Node EntityAt(const std::string& name, Vec3 position, float facing = 0);
/// What an entry of the plan says of its place: name, position, facing.
Node EntityOf(const Node& entry);
Node Group(const std::string& name);

void AddChild(Node& entity, Node child);
/// The component, to be filled with fields.
Node& AddComponent(Node& entity, const std::string& type);
/// A solid box that stands on the entity's place.
Node& AddBox(Node& entity, Vec3 size, Vec3 middleOfUnderside = Vec3(0));
/// Adds a solid that is nearly round: boxes that lie across each other like a star, without gaps.
void AddRound(Node& entity, float width, float height, int sides);
constexpr float HIGHER_THAN_HOPS = 8;  // metres; nobody can jump over it, wherever from
/// Adds a region that stops the player and nobody else, usually above a thing on which the player must not stand.
void AddPlayerBarrier(Node& entity, Vec3 size, Vec3 foot);
/// Adds the model that the entry names, with its variant, shown nodes, offset, turn and scale. Null when it names none.
Node* AddModel(Node& entity, const Node& entry);

/// The direction in which a thing facing that way has its right side, on the floor.
Vec3 RightOf(float facing);

}  // namespace plan
