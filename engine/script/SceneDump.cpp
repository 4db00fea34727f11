/*
 * Builds a Node tree of the searchable scenes: each scene holds its root entities, and these hold
 * their components and, by recursion, their children. Values are written through the same field
 * types that describe component fields, so places and described fields share one form. Several
 * entity values are left out when they equal the default, so a missing "scale" means 1 on each
 * axis.
 */
#include "engine/script/SceneDump.h"

#include "engine/scene/Layers.h"
#include "engine/scene/Scenes.h"

namespace engine {

namespace {

template <class T> Node Written(const T& value) { return TypeOfField<T>()->write(&value); }

Node DumpComponent(const Component& component) {
    Node node = Node::Map();
    // A component without class information still gets an entry, with "?" as its type and no
    // fields.
    node.Set("type", component.Class() ? component.Class()->name : "?");
    if (!component.Enabled()) node.Set("enabled", false);
    if (component.Class())
        component.Class()->EachField(
            [&](const Field& field) { node.Set(field.name, field.type->write(field.In(&component))); });
    return node;
}

Node DumpEntity(const Entity& entity) {
    Node node = Node::Map();
    node.Set("name", entity.name);
    if (!entity.stableId.empty()) node.Set("id", entity.stableId);
    if (!entity.ActiveSelf()) node.Set("active", false);
    if (entity.layer) node.Set("layer", Layers::Name(entity.layer));
    // The place is the local one, so a child's numbers must be read together with those of the
    // entities around it.
    node.Set("position", Written(entity.LocalPosition()));
    if (entity.LocalRotation() != NO_TURN) node.Set("rotation", Written(entity.LocalEuler()));
    if (entity.LocalScale() != Vec3(1)) node.Set("scale", Written(entity.LocalScale()));
    if (!entity.Components().empty()) {
        Node components = Node::List();
        for (const Component* component : entity.Components()) components.Add(DumpComponent(*component));
        node.Set("components", std::move(components));
    }
    if (!entity.Children().empty()) {
        Node children = Node::List();
        for (const Entity* child : entity.Children()) children.Add(DumpEntity(*child));
        node.Set("children", std::move(children));
    }
    return node;
}

}  // namespace

Node DumpScenes() {
    Node scenes = Node::List();
    for (const Scene* scene : Scenes::Searchable()) {
        Node entities = Node::List();
        for (const Entity* root : scene->Roots()) entities.Add(DumpEntity(*root));
        Node one = Node::Map();
        one.Set("name", scene->name);
        one.Set("entities", std::move(entities));
        scenes.Add(std::move(one));
    }
    return scenes;
}

}  // namespace engine
