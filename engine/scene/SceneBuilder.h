#pragma once
// From a scene's text to its entities. A scene or template file:
//
//   { "entities": [
//     { "name": "HallPost", "position": [2.4, 0, -1.1], "rotation": [0, 90, 0], "layer": "Default",
//       "components": [ { "type": "ScratchingPost", "turnsPerRope": 20, "rope": "HallPost/Rope" } ],
//       "children": [ { "name": "Rope", "active": false } ] },
//     { "template": "pets/Cat", "name": "Milo", "components": [ { "type": "Pet", "coat": "siam" } ] },
//     { "expand": "HousePlan", "file": "world/house.json" } ] }
//
// With "template", the template is read first, then the other keys of the entry change it: components with the same
// type and children with the same name are changed, others are added. A template file contains one such entity.
//
// A field that is itself called "type" is written as "kind".
//
// References: "HallPost/Rope" from the scene's roots, or the first thing of that name; "." the entity
// itself, "./Child", "../Sibling"; "#id" the entity with that "id" in any loaded scene; "Thing@Class"
// one certain component; "asset:Name", "template:pets/Cat". An asset's plain name serves where an
// asset is wanted.

#include <functional>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/scene/Scenes.h"

namespace engine {

class SceneBuilder final : public ReadContext {
public:
    /// Turns one "expand" entry into entity nodes, which are then read like written ones; their lines are those of the
    /// entry's "file", if it names one.
    using Expander = std::function<void(const Node& entry, const std::string& file, std::vector<Node>& entities)>;
    static void AddExpander(const std::string& kind, Expander expander);

    explicit SceneBuilder(std::string file) : file(std::move(file)) {}

    /// Builds into `scene` without any callback; errors are reported and the faulty thing left out.
    void Build(const Node& root, Scene& scene);
    /// One entity (a template file).
    Entity* BuildOne(const Node& node, Scene& scene);

    void Error(int line, const std::string& message) override;
    void Resolve(const Node& node, const std::type_info& wanted, std::function<bool(Object*)> assign) override;

private:
    struct Pending {
        Node node;
        const std::type_info* wanted;
        std::function<bool(Object*)> assign;
        Entity* from;
        std::string who;
    };
    Entity* Read(const Node& node, Entity* parent, Scene& scene);
    void ReadChildren(const Node& list, Entity* parent, Scene& scene);
    void ReadComponent(const Node& node, Entity& entity);
    void Finish(Scene& scene);
    Entity* FindTarget(const std::string& path, Entity* from, Scene& scene);

    std::string file;
    std::string who;
    Entity* current = nullptr;
    int depth = 0;  // nesting depth of the entity that is being read
    std::vector<Pending> pending;
    std::vector<std::pair<Component*, int>> toCheck;
    std::unordered_map<std::string, Entity*> byName;
};
#define SCENE_EXPANDER(kind, function)                                        \
    [[maybe_unused]] static const bool REGISTER_JOIN(expander, __COUNTER__) = \
        (::engine::SceneBuilder::AddExpander(kind, function), true);

/// Ends a message about an unknown class, as DidYouMean() does.
std::string NearestClass(const std::string& name);

/// What "template": NAME stands for: templates/NAME.template, or for "KIND:REST" what the expander KIND makes of
/// { "name": REST }. False when there is none.
bool ReadTemplate(const std::string& name, Node& out);
/// Under which a file of content/templates is loaded.
std::string TemplateName(const std::string& file);

/// `over` laid over `base`, as templates are: components match by type, children by name.
Node MergeEntityNodes(const Node& base, const Node& over);

/// Reads the described fields of an object, inherited ones too. `skipped` are keys with a meaning of their own.
void ReadObject(const Node& node, const ClassInfo& info, Object* object, ReadContext& context,
                std::initializer_list<std::string_view> skipped);

}  // namespace engine
