/*
 * Turns the nodes of a scene or template into entities in two passes. The first walks the tree
 * depth first: an entry is expanded or laid over its templates, its entity is made and its
 * components are filled, while references met on the way are queued by Resolve(). Finish() is the
 * second pass. It looks the references up once the entities of the text exist, and after that lets
 * the components check themselves. Messages go through Error(), which takes the subject from `who`
 * and finds the source file from the range in which a line number lies.
 */
#include "engine/scene/SceneBuilder.h"

#include <algorithm>
#include <map>

#include "engine/content/Assets.h"
#include "engine/content/Content.h"
#include "engine/core/Lists.h"
#include "engine/core/Text.h"
#include "engine/scene/Layers.h"
#include "engine/scene/World.h"

namespace engine {

namespace {
// The map is made on first use, because SCENE_EXPANDER registers from static initialisers of other
// files, and those may run before the statics of this one.
std::map<std::string, SceneBuilder::Expander>& Expanders() {
    static std::map<std::string, SceneBuilder::Expander> expanders;
    return expanders;
}

/// The keys that an entity may have, with the kind of value that each needs. An empty kind is checked when the value is
/// read.
const std::map<std::string, const char*> ENTITY_KEYS = {
    {"name", "text"},       {"id", ""},           {"active", ""},       {"layer", "text"}, {"position", ""},
    {"rotation", ""},       {"scale", ""},        {"template", "text"}, {"note", ""},      {"keep", "true or false"},
    {"components", "list"}, {"children", "list"},
};

// Lines of a template or plan are numbered in a range of its own, so that errors name the file in which they stand.
constexpr int LINES_A_FILE = 1'000'000;
std::vector<std::string>& MarkedFiles() {
    static std::vector<std::string> files;
    return files;
}
void MoveLines(Node& node, int by) {
    // A line that is already in a range stays there, so nodes taken from another file still name
    // that file when the tree around them is marked.
    if (node.line < LINES_A_FILE) node.line += by;
    for (Node& item : node.Items()) MoveLines(item, by);
    for (Node::Entry& entry : node.Entries()) MoveLines(entry.second, by);
}
void MarkLines(Node& node, const std::string& file) {
    std::vector<std::string>& files = MarkedFiles();
    const size_t index = size_t(std::find(files.begin(), files.end(), file) - files.begin());
    if (index == files.size()) files.push_back(file);
    if (index < 2000) MoveLines(node, int(index + 1) * LINES_A_FILE);
}
/// The file and line in which the text really stands, for error messages.
std::pair<std::string, int> SourceOf(const std::string& file, int line) {
    const int range = line / LINES_A_FILE;
    return {range > 0 ? MarkedFiles()[size_t(range - 1)] : file, line % LINES_A_FILE};
}

std::string TemplateFile(const std::string& name) { return "templates/" + name + ".template"; }
std::string NearestTemplate(const std::string& name) {
    std::vector<std::string> names;
    for (const std::string& file : Content::Files(".template", "templates")) names.push_back(TemplateName(file));
    return DidYouMean(name, names);
}
}  // namespace

std::string NearestClass(const std::string& name) {
    std::vector<std::string> names;
    for (const ClassInfo* info : ClassInfo::All()) names.push_back(info->shortName);
    return DidYouMean(name, names);
}

std::string TemplateName(const std::string& file) {
    // "templates/pets/Cat.template" gives "pets/Cat": the first 10 characters are dropped and the
    // last dot ends the name. The path must therefore start with "templates/".
    const size_t folder = std::string_view("templates/").size();
    return file.substr(folder, file.rfind('.') - folder);
}

void SceneBuilder::AddExpander(const std::string& kind, Expander expander) { Expanders()[kind] = std::move(expander); }

// ---- templates ----

static Node MergeRecords(const Node& base, const Node& over) {
    Node merged = base;
    merged.line = over.line;
    for (const auto& [key, value] : over.Entries()) merged.Set(key, value);
    return merged;
}

Node MergeEntityNodes(const Node& base, const Node& over) {
    Node merged = base;
    merged.line = over.line;
    for (const auto& [key, value] : over.Entries()) {
        const bool components = key == "components";
        if (!components && key != "children") {
            merged.Set(key, value);
            continue;
        }
        Node list = merged[key].IsList() ? merged[key] : Node::List();
        const char* match = components ? "type" : "name";
        for (const Node& item : value.Items()) {
            // Items without a type or name match nothing and are added. The search also covers
            // what this loop has added before, so two entries of one new type end up as a single
            // component.
            const auto same = std::find_if(list.Items().begin(), list.Items().end(), [&](const Node& old) {
                return !item[match].AsString().empty() && old[match].AsString() == item[match].AsString();
            });
            if (same == list.Items().end())
                list.Add(item);
            else
                *same = components ? MergeRecords(*same, item) : MergeEntityNodes(*same, item);
        }
        merged.Set(key, std::move(list));
    }
    return merged;
}

bool ReadTemplate(const std::string& name, Node& out) {
    const size_t colon = name.find(':');
    if (colon == std::string::npos)
        return Content::Exists(TemplateFile(name)) && Content::Read(TemplateFile(name), out);
    const auto expander = Expanders().find(name.substr(0, colon));
    if (expander == Expanders().end()) return false;
    Node entry = Node::Map();
    // "KIND:REST" has no entry in a file, so one is made up that holds just the name. Of what the
    // expander makes, the first node counts, since a template is one entity.
    entry.Set("name", name.substr(colon + 1));
    std::vector<Node> made;
    expander->second(entry, name, made);
    if (made.empty()) return false;
    out = std::move(made.front());
    return true;
}

/// The entity with its templates (which may have templates of their own) laid under it.
static Node WithTemplate(const Node& node, const std::string& file, int depth = 0) {
    const std::string name = node["template"].AsString();
    if (name.empty()) return node;
    Node base;
    // The written entry has depth 0, so 21 templates can be stacked before the chain counts as a
    // loop. The entry is then used without the template and building goes on.
    if (depth > 20) {
        Content::Report(file, node.line, "template '" + name + "' contains itself");
        return node;
    }
    if (!ReadTemplate(name, base)) {
        const auto [source, line] = SourceOf(file, node["template"].line);
        Content::Report(source, line, "no template '" + name + "'" + NearestTemplate(name));
        return node;
    }
    // Marked before merging, because afterwards nodes of both files stand in one tree and their
    // plain line numbers could no longer be told apart.
    MarkLines(base, name.find(':') == std::string::npos ? TemplateFile(name) : name);
    // The template's own template goes lowest. If the entry names A and A names B, B is overlaid
    // by A and the result by the entry, so what is written nearest wins.
    Node merged = MergeEntityNodes(WithTemplate(base, file, depth + 1), node);
    merged.Remove("template");
    return merged;
}

// ---- building ----

namespace {
// Counts a nesting level for as long as it lives, so that any return from Read() after its
// creation also takes the level back.
struct Deeper {
    explicit Deeper(int& depth) : depth(depth) { ++depth; }
    ~Deeper() { --depth; }
    int& depth;
};
}  // namespace

void SceneBuilder::Error(int line, const std::string& message) {
    const auto [source, place] = SourceOf(file, line);
    Content::Report(source, place, who.empty() ? message : who + ": " + message);
}

void SceneBuilder::Build(const Node& root, Scene& scene) {
    if (!root["entities"].IsList()) Error(root.line, "a scene needs its list of \"entities\"");
    for (const auto& [key, value] : root.Entries())
        if (key != "entities" && key != "note") Error(value.line, "a scene has no '" + key + "'");
    ReadChildren(root["entities"], nullptr, scene);
    Finish(scene);
}

Entity* SceneBuilder::BuildOne(const Node& node, Scene& scene) {
    Entity* entity = Read(node, nullptr, scene);
    Finish(scene);
    return entity;
}

void SceneBuilder::ReadChildren(const Node& list, Entity* parent, Scene& scene) {
    for (const Node& node : list.Items()) {
        const std::string kind = node["expand"].AsString();
        if (kind.empty()) {
            Read(node, parent, scene);
            continue;
        }
        const auto expander = Expanders().find(kind);
        if (expander == Expanders().end()) {
            Error(node.line, "nothing expands '" + kind + "'");
            continue;
        }
        std::vector<Node> expanded;
        expander->second(node, file, expanded);
        // These go straight to Read(), so an "expand" key on one of them is reported as unknown.
        // Their children pass through ReadChildren() again and may be expanded.
        for (Node& one : expanded) {
            if (node["file"].IsString()) MarkLines(one, node["file"].AsString());
            Read(one, parent, scene);
        }
    }
}

Entity* SceneBuilder::Read(const Node& written, Entity* parent, Scene& scene) {
    who.clear();
    if (!written.IsMap()) {
        Error(written.line, std::string("expected an entity, found ") + written.KindName());
        return nullptr;
    }
    constexpr int DEEPEST = 100;
    // A template can have itself among its children. WithTemplate() does not notice, as it follows
    // only the chain of one entity, and each level would read a new copy without end. The entity
    // at level 101 is refused instead.
    const Deeper deeper(depth);
    if (depth > DEEPEST) {
        Error(written.line, "templates that contain each other");
        return nullptr;
    }
    const Node node = WithTemplate(written, file);
    Entity* entity = World::MakeEntity(node["name"].AsString("Entity"), parent, scene);
    // emplace() keeps the entry that is there, so of several entities with one name the first that
    // was read is found by references.
    byName.emplace(entity->name, entity);
    who = entity->name;
    for (const auto& [key, value] : node.Entries()) {
        const auto known = ENTITY_KEYS.find(key);
        if (known == ENTITY_KEYS.end()) {
            std::vector<std::string> keys;
            for (const auto& [name, kind] : ENTITY_KEYS) keys.push_back(name);
            Error(value.line, "an entity has no '" + key + "'" + DidYouMean(key, keys));
        } else if (*known->second && value.KindName() != std::string_view(known->second)) {
            WrongKind(value, known->second, *this);
        }
    }

    // The type of `value` chooses the reader, so the default passed in must have exactly the type
    // that the setter expects. If the key is absent, the setter is not called and the entity keeps
    // what MakeEntity() gave it.
    const auto read = [&](const char* key, auto value, auto set) {
        if (!node.Has(key)) return;
        TypeOfField<decltype(value)>()->read(node[key], &value, *this);
        set(value);
    };
    read("position", Vec3(0), [&](Vec3 value) { entity->SetLocalPosition(value); });
    read("rotation", Quat(NO_TURN), [&](Quat value) { entity->SetLocalRotation(value); });
    if (node["scale"].IsNumber())
        entity->SetLocalScale(Vec3(node["scale"].AsFloat()));
    else
        read("scale", Vec3(1), [&](Vec3 value) { entity->SetLocalScale(value); });
    read("active", true, [&](bool value) { entity->activeSelf = value; });
    read("id", std::string(), [&](const std::string& value) { entity->stableId = value; });
    // Layers::Index() would make a new layer of a misspelt name, so names are checked here.
    const std::vector<std::string>& layers = Content::NamesIn("layers.json");
    if (const Node* layer = node.Find("layer"); layer && !layers.empty() && !Contains(layers, layer->AsString()))
        Error(layer->line, "no layer '" + layer->AsString() + "'" + DidYouMean(layer->AsString(), layers));
    // Without a "layer" of its own an entity takes that of its parent, which is already set
    // because children are read last; a root gets 0, "Default".
    entity->layer = node.Has("layer") ? Layers::Index(node["layer"].AsString()) : parent ? parent->layer : 0;
    if (node["keep"].AsBool() && !entity->IsTemplate()) entity->KeepOnLoad();

    for (const Node& component : node["components"].Items()) {
        current = entity;
        ReadComponent(component, *entity);
    }
    // Children come after the components, since reading them moves `who` and `current` on to other
    // entities.
    ReadChildren(node["children"], entity, scene);
    return entity;
}

void SceneBuilder::ReadComponent(const Node& node, Entity& entity) {
    const std::string type = node["type"].AsString();
    who = entity.Path() + "@" + type;
    const ClassInfo* info = ClassInfo::Find(type);
    if (!info) return Error(node.line, "no class '" + type + "'" + NearestClass(type));
    Component* component = World::MakeComponent(entity, *info);
    if (!component) return Error(node.line, "'" + type + "' is no component that can be placed");
    if (node.Has("enabled")) TypeOfField<bool>()->read(node["enabled"], &component->enabled, *this);
    ReadObject(node, *info, component, *this, {"type", "enabled", "note"});
    // The check waits for Finish(). At this point references are merely queued, so a component
    // would look as if they were missing.
    toCheck.emplace_back(component, node.line);
}

// Goes through the written keys, not the fields, so a field that is not mentioned keeps its value,
// and an unknown key is reported without stopping the rest. "kind" reaches a field called "type"
// only if the class has no field "kind".
void ReadObject(const Node& node, const ClassInfo& info, Object* object, ReadContext& context,
                std::initializer_list<std::string_view> skipped) {
    for (const auto& [key, value] : node.Entries()) {
        if (Contains(skipped, key)) continue;
        // "type" names the class: a field of that name is written as "kind".
        if (const Field* field = info.FindField(key == "kind" && !info.FindField("kind") ? "type" : key))
            field->type->read(value, field->In(object), context);
        else
            context.Error(value.line, "no field '" + key + "'" + DidYouMean(key, info.FieldNames()));
    }
}

// ---- references ----

void SceneBuilder::Resolve(const Node& node, const std::type_info& wanted, std::function<bool(Object*)> assign) {
    // The node is held by value, because the merged tree in Read() to which it belongs is gone
    // when Finish() runs. `current` and `who` are stored too, as both will have moved on by then.
    pending.push_back({node, &wanted, std::move(assign), current, who});
}

Entity* SceneBuilder::FindTarget(const std::string& path, Entity* from, Scene& scene) {
    if (path.starts_with('#')) return Scenes::FindByStableId(path.substr(1)).Get();
    std::vector<std::string> parts = Split(path, '/');
    Entity* at = nullptr;
    // The first part that is still to be walked; part 0 is used up by the search for a starting
    // entity below.
    size_t next = 1;
    if (parts[0] == "." || parts[0] == "..") {
        at = from;
        // "../Sibling" climbs to the parent and leaves `next` at 1, so "Sibling" is then sought
        // below it. Climbing above a root gives null, which ends both loops.
        for (next = 0; at && next < parts.size() && (parts[next] == "." || parts[next] == ".."); ++next)
            if (parts[next] == "..") at = at->Parent().Get();
    } else {
        for (Entity* root : scene.Roots())
            if (root->name == parts[0]) at = root;
        const auto named = byName.find(parts[0]);
        // A plain name prefers the first entity that this builder read to a root of the scene. A
        // path such as "HallPost/Rope" falls back on it only when no root is called HallPost.
        if (named != byName.end() && (!at || parts.size() == 1)) at = named->second;
    }
    for (; at && next < parts.size(); ++next) {
        const Ref<Entity> child = at->FindChild(parts[next]);
        at = child ? child.Get() : at->FindDeep(parts[next]).Get();
    }
    return at;
}

/// Offers the entity itself, then its components.
static bool AssignFitting(Entity* entity, const std::string& component, const std::function<bool(Object*)>& assign) {
    if (!entity) return false;
    // `assign` decides by its result whether the type fits, and the first taker ends the search.
    // With "@Class" the entity itself is not offered.
    if (component.empty() && assign(entity)) return true;
    for (Component* one : entity->Components()) {
        const ClassInfo* info = one->Class();
        const bool isMeant = component.empty() || (info && (info->shortName == component || info->name == component));
        if (isMeant && assign(one)) return true;
    }
    return false;
}

void SceneBuilder::Finish(Scene& scene) {
    // An `assign` must not call Resolve() on this builder, since that could move `pending` while
    // the loop walks it.
    for (const Pending& reference : pending) {
        who = reference.who;
        const std::string& text = reference.node.AsString();
        if (!reference.node.IsString()) {
            Error(reference.node.line, std::string("expected a reference, found ") + reference.node.KindName());
            continue;
        }
        const size_t at = text.find('@');
        const std::string path = text.substr(0, at), component = at == std::string::npos ? "" : text.substr(at + 1);
        if (path.starts_with("template:")) {
            if (!AssignFitting(Templates::Load(path.substr(9)).Get(), component, reference.assign))
                Error(reference.node.line,
                      "no template '" + path.substr(9) + "' that fits" + NearestTemplate(path.substr(9)));
            continue;
        }
        const bool asset = path.starts_with("asset:");
        Entity* target = asset ? nullptr : FindTarget(path, reference.from, scene);
        if (AssignFitting(target, component, reference.assign)) continue;
        // For a plain name the assets are asked only when no entity is found; "asset:" skips the
        // entities.
        const Ref<Asset> found = asset || !target ? Assets::Find(asset ? path.substr(6) : path) : nullptr;
        if (found && reference.assign(found.Get())) continue;
        if (target || found) {
            const ClassInfo* wanted = ClassInfo::Find(*reference.wanted);
            Error(reference.node.line,
                  "'" + text + "' is no " + (wanted ? wanted->shortName : "thing of the kind that is wanted here"));
        } else {
            std::vector<std::string> names = Assets::Names();
            if (!asset)
                for (const auto& [name, entity] : byName) names.push_back(name);
            std::sort(names.begin(), names.end());
            // The names compared are single ones, so just the last part is looked at:
            // "HallPost/Rop" is compared as "Rop".
            Error(reference.node.line,
                  "nothing is called '" + text + "'" + DidYouMean(path.substr(path.find_last_of("/:") + 1), names));
        }
    }
    pending.clear();
    for (const auto& [component, line] : toCheck) {
        const auto [source, place] = SourceOf(file, line);
        ContentCheck check(source, place, component->Describe());
        component->Check(check);
    }
    toCheck.clear();
}

}  // namespace engine
