/*
 * Loads, closes and searches scenes, and keeps the templates that were read. Load() and Unload()
 * only queue a request, which ActivateDue() carries out: a file is read in one call and opened in
 * a later one. LoadNow(), LoadText() and LoadBoot() go to Open() at once. Open() builds the
 * entities, makes the scene searchable and then runs callbacks, while Close() destroys the
 * entities and removes their scenes. Searches use the list of searchable scenes in World.
 */
#include "engine/scene/Scenes.h"

#include <algorithm>
#include <map>
#include <unordered_map>

#include "engine/content/Content.h"
#include "engine/core/Lists.h"
#include "engine/core/Text.h"
#include "engine/scene/SceneBuilder.h"
#include "engine/scene/World.h"

namespace engine {

namespace {
// Holds the parsed file between the call that reads it and the one that opens it.
struct LoadedText {
    Node root;
};
std::vector<SceneLoadRef>& PendingLoads() {
    static std::vector<SceneLoadRef> loads;
    return loads;
}
/// The file of a scene in content/scenes. A name that is already a file is returned unchanged.
std::string SceneFile(const std::string& name) { return name.ends_with(".scene") ? name : "scenes/" + name + ".scene"; }
Event<Scene&> sceneLoaded;
Event<const std::string&> sceneUnloaded;
}  // namespace

Event<Scene&>& Scenes::OnLoaded() { return sceneLoaded; }
Event<const std::string&>& Scenes::OnUnloaded() { return sceneUnloaded; }

const std::vector<std::string>& Scenes::BuildList() { return Content::NamesIn("scenes/build.json"); }

int Scenes::IndexOf(const std::string& name) {
    const std::vector<std::string>& names = BuildList();
    const auto found = std::find(names.begin(), names.end(), name);
    return found == names.end() ? -1 : int(found - names.begin());
}

const std::vector<Scene*>& Scenes::Searchable() {
    World& world = World::Get();
    if (world.searchable.empty()) world.RefreshSearchable();
    return world.searchable;
}

static Component* SearchAll(CastTo& to, bool inactiveToo) {
    for (const Scene* scene : Scenes::Searchable())
        for (const Entity* root : scene->Roots())
            if (Component* found = root->FindComponentInChildren(to, inactiveToo)) return found;
    return nullptr;
}

Component* Scenes::FindComponent(CastTo& to, bool inactiveToo) {
    // Much code searches for the same component in every frame, so the answer is kept until the tree changes.
    struct Answer {
        uint32_t treeVersion = 0;
        Ref<Component> component;
    };
    // One table for active components and one that includes inactive ones. The key is the address
    // of `to`, so a caller must pass the same lasting object for a type; a reused address would
    // give the answer of another type.
    static std::unordered_map<const CastTo*, Answer> answers[2];
    Answer& answer = answers[inactiveToo][&to];
    // A null answer is kept as well, so a search without result is not repeated until the tree
    // changes.
    if (answer.treeVersion != Entity::TreeVersion()) answer = {Entity::TreeVersion(), SearchAll(to, inactiveToo)};
    return answer.component.Get();
}

Scene* Scenes::Main() { return World::Get().main; }
Scene* Scenes::Find(const std::string& name) {
    for (const auto& scene : World::Get().scenes)
        if (scene->loaded && scene->name == name) return scene.get();
    return nullptr;
}
bool Scenes::IsLoaded(const std::string& name) { return Find(name) != nullptr; }

// ---- loading over frames ----

SceneLoadRef Scenes::Load(int buildIndex, bool alone) {
    if (buildIndex < 0 || buildIndex >= int(BuildList().size())) {
        Log::Error("[Scenes] there is no scene with index " + std::to_string(buildIndex));
        // The caller gets a load that is already done and failed instead of null, so it can be
        // waited for like others.
        const SceneLoadRef load = std::make_shared<SceneLoad>();
        load->done = load->failed = true;
        return load;
    }
    return Load(BuildList()[size_t(buildIndex)], alone);
}

SceneLoadRef Scenes::Load(const std::string& name, bool alone) {
    const SceneLoadRef load = std::make_shared<SceneLoad>();
    load->file = name;
    load->buildIndex = IndexOf(name);
    load->alone = alone;
    PendingLoads().push_back(load);
    return load;
}

SceneLoadRef Scenes::Unload(const std::string& name) {
    const SceneLoadRef load = Load(name, false);
    load->unload = true;
    return load;
}

void Scenes::ActivateDue() {
    std::vector<SceneLoadRef>& loads = PendingLoads();
    for (size_t i = 0; i < loads.size(); ++i) {
        // Callbacks run below and may call Load(), which can move the vector. Hence the index and
        // a reference of its own to the load, not an iterator.
        const SceneLoadRef load = loads[i];
        if (load->unload) {
            if (Scene* scene = Find(load->file)) {
                Close({scene});
                sceneUnloaded.RaiseGuarded(load->file);
            } else {
                load->failed = true;
            }
        } else if (!load->data) {
            const auto text = std::make_shared<LoadedText>();
            if (Content::Read(SceneFile(load->file), text->root)) {
                load->data = text;
                load->progress = 0.9f;
                continue;  // activated in the next frame at the earliest
            }
            load->failed = true;
        } else if (load->allowed) {
            Open(std::static_pointer_cast<LoadedText>(load->data)->root, SceneFile(load->file), load->file,
                 load->alone);
            // The caller may keep the load for long, so the parsed text is let go here.
            load->data.reset();
        } else {
            break;  // not allowed to activate yet; later loads wait for this one
        }
        load->progress = 1;
        load->done = true;
    }
    // Removed only after the loop, so that the indexes in it stay right.
    std::erase_if(loads, [](const SceneLoadRef& load) { return load->done; });
}

// ---- loading at once ----

Scene* Scenes::Open(const Node& root, const std::string& file, const std::string& name, bool alone,
                    const std::function<void()>& beforeCallbacks) {
    World& world = World::Get();
    if (alone) {
        std::vector<Scene*> old;
        // The names are copied because the scenes no longer exist when their unloading is
        // announced.
        std::vector<std::string> names;
        for (size_t i = world.scenes.size(); i-- > 0;)
            old.push_back(world.scenes[i].get()), names.push_back(old.back()->name);
        Close(old);
        for (const std::string& closed : names) sceneUnloaded.RaiseGuarded(closed);
    }
    Scene& scene = world.AddScene(name);
    scene.buildIndex = IndexOf(name);
    SceneBuilder(file).Build(root, scene);
    scene.loaded = true;
    if (alone || !world.main) world.main = &scene;
    // Comes before the callbacks, so that they can already find the things of the new scene.
    world.RefreshSearchable();
    // The roots are all marked before Activate() runs, so the first callback does not meet a scene
    // that is half active.
    for (Entity* entity : scene.roots) World::MarkActive(*entity, true);
    if (beforeCallbacks) beforeCallbacks();
    World::Activate(scene);
    sceneLoaded.RaiseGuarded(scene);
    return &scene;
}

/// Destroys the things of all these scenes together, so that in their last callbacks they can still use each other.
void Scenes::Close(std::vector<Scene*> closing) {
    World& world = World::Get();
    const auto hasThings = [](const Scene* scene) { return !scene->roots.empty(); };
    // OnDestroyed() may make new things, which are destroyed in the next round. The number of rounds is limited, in
    // case a callback always makes another one.
    for (int round = 0; round < 10 && std::any_of(closing.begin(), closing.end(), hasThings); ++round) {
        for (Scene* scene : closing)
            for (Entity* entity : scene->roots) world.Doom(entity);
        world.RunDestructions();
    }
    for (Scene* scene : closing) {
        // The kept scene is emptied but never removed. In others, what is left after ten rounds
        // goes through KeepOnLoad(), which has to take it out of `roots`, or the loop below would
        // not end.
        if (scene == &world.kept) continue;
        while (hasThings(scene)) scene->roots.front()->KeepOnLoad();
        world.RemoveScene(scene);
    }
}

Scene* Scenes::LoadNow(const std::string& fileOrName, bool alone) {
    // A dot marks a file: "Home" becomes "scenes/Home.scene", while "test/Home.scene" is used as
    // it is. The scene is named by the text as given, so Find() needs the same text.
    const std::string file = fileOrName.find('.') == std::string::npos ? SceneFile(fileOrName) : fileOrName;
    Node root;
    return Content::Read(file, root) ? Open(root, file, fileOrName, alone) : nullptr;
}

Scene* Scenes::LoadText(const std::string& text, const std::string& name) {
    Node root;
    ParseError error;
    if (!ParseJson(text, root, error)) {
        Content::Report(name, error.line, error.message);
        return nullptr;
    }
    return Open(root, name, name, false);
}

bool Scenes::LoadBoot(const std::string& name, const std::function<void()>& beforeCallbacks) {
    Node root;
    return Content::Read(SceneFile(name), root) && Open(root, SceneFile(name), name, true, beforeCallbacks);
}

void Scenes::UnloadAll() {
    World& world = World::Get();
    PendingLoads().clear();
    std::vector<Scene*> all{&world.kept};
    // Each scene is put in front, so the newest comes first and the kept scene last.
    for (const auto& scene : world.scenes) all.insert(all.begin(), scene.get());
    // Everything is deactivated before anything is destroyed, so these callbacks can still reach
    // things in other scenes. Roots are walked by index, which stays valid if a callback adds one.
    for (const Scene* scene : all)
        for (size_t i = 0; i < scene->roots.size(); ++i) {
            World::MarkActive(*scene->roots[i], false);
            World::RunDeactivation(*scene->roots[i]);
        }
    Close(all);
}

// ---- finding ----

Ref<Entity> Scenes::FindEntity(std::string_view nameOrPath) {
    const size_t slash = nameOrPath.find('/');
    const std::string_view first = nameOrPath.substr(0, slash);
    const auto below = [&](Entity* entity) -> Ref<Entity> {
        return slash == std::string_view::npos ? Ref<Entity>(entity) : entity->FindChild(nameOrPath.substr(slash + 1));
    };
    using Search = std::function<Ref<Entity>(const std::vector<Entity*>&, bool)>;
    const Search search = [&](const std::vector<Entity*>& list, bool inactive) -> Ref<Entity> {
        // A whole list is compared before the search goes deeper, so a root wins over a deeper
        // entity of that name. If the rest of the path is not found below a match, the search goes
        // on.
        for (Entity* entity : list)
            if (entity->name == first && (inactive || entity->Active()))
                if (const Ref<Entity> found = below(entity)) return found;
        for (Entity* entity : list)
            if (inactive || entity->Active())
                if (const Ref<Entity> found = search(entity->Children(), inactive)) return found;
        return nullptr;
    };
    // The first pass covers the active entities of all scenes, so an active one in the last scene
    // is preferred to an inactive one in the first.
    for (const bool inactive : {false, true})
        for (const Scene* scene : Searchable())
            if (const Ref<Entity> found = search(scene->Roots(), inactive)) return found;
    return nullptr;
}

static Entity* FindStableId(const std::vector<Entity*>& list, std::string_view id) {
    for (Entity* entity : list) {
        if (entity->stableId == id) return entity;
        if (Entity* found = FindStableId(entity->Children(), id)) return found;
    }
    return nullptr;
}
Ref<Entity> Scenes::FindByStableId(std::string_view id) {
    for (const Scene* scene : Searchable())
        if (Entity* found = FindStableId(scene->Roots(), id)) return found;
    return nullptr;
}

// ---- templates ----

static std::map<std::string, Ref<Entity>>& LoadedTemplates() {
    static std::map<std::string, Ref<Entity>> loaded;
    return loaded;
}
void Templates::Forget() { LoadedTemplates().clear(); }

Ref<Entity> Templates::Load(const std::string& name) {
    std::map<std::string, Ref<Entity>>& loaded = LoadedTemplates();
    static std::string readFrom;
    if (readFrom != Content::Root()) {
        loaded.clear();
        readFrom = Content::Root();
    }
    const auto known = loaded.find(name);
    // This may be a stored null: a missing template is logged once and not looked for again until
    // the cache is cleared.
    if (known != loaded.end()) return known->second;
    Node root;
    if (!ReadTemplate(name, root)) {
        Log::Error("[Content] there is no template '" + name + "'");
        return loaded[name] = nullptr;
    }
    // Guards against templates that refer to themselves through others, which would be read without end.
    static std::vector<std::string> beingRead;
    // A reference "template:B" in A loads B while A is still being built. If B refers to A, A is
    // not in `loaded` yet but stands in this list. The null given back is not stored, so the outer
    // call can still store A.
    if (Contains(beingRead, name)) {
        Content::Report("templates/" + name + ".template", root.line,
                        "templates that refer to each other: " + Join(beingRead, ", "));
        return nullptr;
    }
    beingRead.push_back(name);
    const Ref<Entity> read = SceneBuilder("templates/" + name + ".template").BuildOne(root, World::Get().Templates());
    beingRead.pop_back();
    return loaded[name] = read;
}

}  // namespace engine
