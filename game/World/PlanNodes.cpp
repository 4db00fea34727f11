#include "game/World/PlanNodes.h"

#include <cmath>

namespace plan {

Vec2 ToVec2(const Node& list) { return {list[0].AsFloat(), list[1].AsFloat()}; }
Vec3 ToVec3(const Node& list, Vec3 fallback) {
    if (list.IsNumber()) return Vec3(list.AsFloat());
    return list.IsList() ? Vec3(list[0].AsFloat(), list[1].AsFloat(), list[2].AsFloat()) : fallback;
}
Node ToNode(Vec3 value) { return TypeOfField<Vec3>()->write(&value); }
Node ToNode(Vec2 value) { return TypeOfField<Vec2>()->write(&value); }

Node EntityAt(const std::string& name, Vec3 position, float facing) {
    Node entity = Node::Map();
    entity.Set("name", name);
    entity.Set("position", ToNode(position));
    if (facing != 0) entity.Set("rotation", ToNode(Vec3(0, facing, 0)));
    return entity;
}

Node EntityOf(const Node& entry) {
    Node entity = EntityAt(entry["id"].AsString(), ToVec3(entry["position"]), entry["facing"].AsFloat());
    entity.line = entry.line;
    return entity;
}

Node Group(const std::string& name) {
    Node entity = Node::Map();
    entity.Set("name", name);
    return entity;
}

static Node& ListIn(Node& entity, std::string_view key) {
    if (!entity.Has(key)) entity.Set(key, Node::List());
    for (auto& [name, value] : entity.Entries())
        if (name == key) return value;
    return entity;
}

void AddChild(Node& entity, Node child) { ListIn(entity, "children").Add(std::move(child)); }

Node& AddComponent(Node& entity, const std::string& type) {
    Node component = Node::Map();
    component.Set("type", type);
    component.line = entity.line;
    Node& list = ListIn(entity, "components");
    list.Add(std::move(component));
    return list.Items().back();
}

Node& AddBox(Node& entity, Vec3 size, Vec3 middleOfUnderside) {
    Node& box = AddComponent(entity, "BoxCollider");
    box.Set("center", ToNode(middleOfUnderside + Vec3(0, size.y / 2, 0)));
    box.Set("size", ToNode(size));
    return box;
}

void AddRound(Node& entity, float width, float height, int sides) {
    const float half = 180.0f / float(sides);
    for (int i = 0; i < sides / 2; ++i) {
        Node across = EntityAt("Across", Vec3(0), 2 * half * float(i));
        AddBox(across, {width * std::tan(glm::radians(half)) + 0.02f, height, width});
        AddChild(entity, std::move(across));
    }
}

void AddPlayerBarrier(Node& entity, Vec3 size, Vec3 foot) {
    Node barrier = EntityAt("Upper", Vec3(0));
    barrier.Set("layer", "PlayerBarrier");
    AddBox(barrier, size, foot);
    AddComponent(barrier, "PlayerBarrier");
    AddChild(entity, std::move(barrier));
}

Node* AddModel(Node& entity, const Node& entry) {
    if (entry["model"].AsString().empty()) return nullptr;
    Node& model = AddComponent(entity, "ModelRenderer");
    for (const char* same : {"model", "variant", "show"})
        if (entry.Has(same)) model.Set(same, entry[same]);
    if (entry.Has("modelOffset")) model.Set("offset", entry["modelOffset"]);
    if (entry.Has("modelTurn")) model.Set("turn", entry["modelTurn"]);
    if (entry.Has("modelScale")) model.Set("scale", ToNode(ToVec3(entry["modelScale"])));
    return &model;
}

Vec3 RightOf(float facing) { return FromEuler({0, facing, 0}) * RIGHT; }

}  // namespace plan
