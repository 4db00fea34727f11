/*
 * Builds the node tree of one entity through chained calls. The constructor lays down the name and
 * two empty lists, which With() and Add() find by key and extend. At(), Hang() and Fill() all end
 * in Put(), which writes the place into an Element component.
 */
#include "engine/ui/Piece.h"

namespace engine {

Node NodeOf(Vec2 value) {
    Node list = Node::List();
    list.Add(value.x), list.Add(value.y);
    return list;
}

Node NodeOf(Vec4 value) {
    Node list = Node::List();
    for (int i = 0; i < 4; ++i) list.Add(value[i]);
    return list;
}

Piece::Piece(const std::string& name) : node(Node::Map()) {
    node.Set("name", name);
    node.Set("components", Node::List());
    node.Set("children", Node::List());
}

Piece& Piece::With(const char* component, Fields fields) {
    Node record = Node::Map();
    record.Set("type", component);
    for (const auto& [key, value] : fields) record.Set(key, value);
    for (auto& [key, value] : node.Entries())
        if (key == "components") value.Add(std::move(record));
    return *this;
}

// Reaches each component of that type; when none matches, nothing is set.
Piece& Piece::Change(const char* component, const char* field, Node value) {
    for (auto& [key, components] : node.Entries())
        if (key == "components")
            for (Node& one : components.Items())
                if (one["type"].AsString() == component) one.Set(field, value);
    return *this;
}

Piece& Piece::Add(const Piece& child) {
    for (auto& [key, value] : node.Entries())
        if (key == "children") value.Add(child.node);
    return *this;
}

Piece& Piece::Hidden() {
    node.Set("active", false);
    return *this;
}

void Piece::Put(Vec2 anchorMin, Vec2 anchorMax, Vec2 position, Vec2 size) {
    // The first placing adds the Element; later ones overwrite its four fields.
    if (!isPlaced) With("Element");
    isPlaced = true;  // what is placed again moves
    Change("Element", "anchorMin", NodeOf(anchorMin)).Change("Element", "anchorMax", NodeOf(anchorMax));
    Change("Element", "position", NodeOf(position)).Change("Element", "size", NodeOf(size));
}

Piece& Piece::At(Area area) {
    // Area counts y downwards, the position upwards, hence the minus.
    Put({0, 1}, {0, 1}, {area.Center().x, -area.Center().y}, {area.w, area.h});
    return *this;
}

Piece& Piece::Hang(Vec2 anchor, Vec2 middle, Vec2 size) {
    Put(anchor, anchor, middle, size);
    return *this;
}

Piece& Piece::Fill(Vec4 edges) {
    // The anchors span the parent, so the size is a difference from the parent's: margins 10, 20,
    // 30, 40 give position (-10, -10) and size (-40, -60).
    Put({0, 0}, {1, 1}, {(edges.x - edges.z) / 2, (edges.y - edges.w) / 2}, {-edges.x - edges.z, -edges.y - edges.w});
    return *this;
}

}  // namespace engine
