#pragma once
#include <initializer_list>
#include <string>
#include <utility>

#include "engine/core/Node.h"
#include "engine/ui/Area.h"

namespace engine {

/// One entity as scene files write it, for code that turns a short description into a scene.
class Piece {
public:
    explicit Piece(const std::string& name);

    using Fields = std::initializer_list<std::pair<const char*, Node>>;
    Piece& With(const char* component, Fields fields = {});
    /// Sets a field of a component that it already has.
    Piece& Change(const char* component, const char* field, Node value);
    Piece& Add(const Piece& child);
    Piece& Hidden();

    // Each of these sets its place in its parent, in units.
    /// From the parent's upper left corner.
    Piece& At(Area area);
    /// `anchor` is a point of the parent, as a share of its size from the lower left corner. `middle` is where the
    /// piece's middle lies, measured from that point, y upwards.
    Piece& Hang(Vec2 anchor, Vec2 middle, Vec2 size);
    /// Fills the parent's rectangle except for margins at the left, bottom, right and top.
    Piece& Fill(Vec4 edges = Vec4(0));

    Node node;

private:
    void Put(Vec2 anchorMin, Vec2 anchorMax, Vec2 position, Vec2 size);
    bool isPlaced = false;
};

Node NodeOf(Vec2 value);
Node NodeOf(Vec4 value);

}  // namespace engine
